#include "game/play/enemies/launch_force.h"

#include <algorithm>
#include <cmath>

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/physics.h"
#include "game/base/sketched.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/player/player_dynamic_holder.h"

namespace quill {

namespace {

constexpr Vec2 chest{0, 3};  // above his feet

}  // namespace

void LaunchForce::Describe(Type<LaunchForce>& type) {
  type.Fields<&LaunchForce::projectile, &LaunchForce::projectileSize, &LaunchForce::sizeOfShootingParabola,
              &LaunchForce::maxShootingForce, &LaunchForce::projectileGravScale,
              &LaunchForce::hitProbabilities, &LaunchForce::accuracyError, &LaunchForce::clearMiss,
              &LaunchForce::missVariantionPositive, &LaunchForce::missVariantionNegative,
              &LaunchForce::isFlat>();
}

Vec2 LaunchForce::WayToPlayer(Vec2 from) {
  const PlayerDynamicHolder* player = PlayerDynamicHolder::Instance();
  return player ? player->Object().Position() + chest - from : Vec2{};
}

SceneObject* LaunchForce::Shoot(Vec2 muzzle, int damage, Component& owner, Landing landing) {
  const Vec2 way = WayToPlayer(muzzle);
  if (way == Vec2{}) return nullptr;
  return ShootAlong((way + Vec2{0, sizeOfShootingParabola}).Normalized(), muzzle, damage, owner, landing);
}

SceneObject* LaunchForce::ShootAlong(Vec2 line, Vec2 muzzle, int damage, Component& owner, Landing landing) {
  const double force = CalculateForce(WayToPlayer(muzzle), line, landing);
  SceneObject* shot = EnemyShot::Shoot(projectile, muzzle, line * force, damage, owner);
  if (shot) shot->SetLocalScale({projectileSize, projectileSize});
  return shot;
}

void LaunchForce::ShootVolley(Vec2 muzzle, int damage, Component& owner) {
  using enum Landing;
  constexpr Landing landings[]{ByChance, Far, Short};
  for (int i = 0; i < volleyAmmount; ++i) Shoot(muzzle, damage, owner, landings[i]);
  volleyAmmount = volleyAmmount % 3 + 1;
}

double LaunchForce::ExactForce(Vec2 way, Vec2 line) const {
  const double gravity = Physics::gravity.Length() * projectileGravScale;
  const double drop = way.x * line.y / line.x - way.y;  // of the path below the line, at the target
  const double exact = std::abs(way.x / line.x) * std::sqrt(gravity / 2 / drop);
  // Where the line never rises above the target, there is no such speed.
  return exact <= maxShootingForce ? exact : maxShootingForce;
}

double LaunchForce::CalculateForce(Vec2 way, Vec2 direction, Landing landing) {
  const double force = ExactForce(way, direction.Normalized());
  const double leastMiss = accuracyError + clearMiss;
  if (landing == Landing::ByChance) landing = DrawLanding();
  if (landing == Landing::Beside) landing = Random::Range(0, 2) == 0 ? Landing::Far : Landing::Short;
  switch (landing) {
    case Landing::Short:
      return force + (isFlat ? missVariantionNegative : Random::Range(missVariantionNegative, -leastMiss));
    case Landing::Far:
      return force + (isFlat ? missVariantionPositive : Random::Range(leastMiss, missVariantionPositive));
    default:
      return force + Random::Range(-accuracyError, accuracyError);
  }
}

void LaunchForce::Sketch(Pencil& pencil, Vec2 muzzle, double arc) const {
  const Vec2 way = WayToPlayer(muzzle), line = (way + Vec2{0, arc}).Normalized();
  pencil.Flight(muzzle, line * ExactForce(way, line), Physics::gravity * projectileGravScale, {1, 0, 0});
}

LaunchForce::Landing LaunchForce::DrawLanding() {
  return DoHitTarget() ? Landing::OnTarget : Landing::Beside;
}

bool LaunchForce::DoHitTarget() {
  if (hitProbabilities.empty()) return true;
  const std::size_t entry = std::min<std::size_t>(shotCount++, hitProbabilities.size()) - 1;
  return Random::Value() * 100 < hitProbabilities[entry];
}

}  // namespace quill

#include "game/play/enemies/launch_force.h"

#include <algorithm>
#include <cmath>

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/physics.h"
#include "game/base/sketched.h"
#include "game/play/enemies/lob.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/player/player_dynamic_holder.h"

namespace quill {

namespace {

constexpr Vec2 chest{0, 3};     // above his feet
constexpr Vec2 overHead{0, 5};  // above his chest, with room for a ball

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
  const Vec2 way = WayToPlayer(muzzle);
  if (landing == Landing::ByChance) landing = DrawLanding();
  // No speed misses him along a line that leads straight to him.
  const bool isTooFlat = ForceBeyond(way, line) >= maxShootingForce;
  if (landing != Landing::OnTarget && isTooFlat) line = (way + overHead * 3).Normalized();
  const double force = CalculateForce(way, line, landing);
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

// Where the line never rises above the target, there is no such speed.
double LaunchForce::ExactForce(Vec2 way, Vec2 line) const {
  return std::min(Lob{{}, way, projectileGravScale}.SpeedAlong(line), maxShootingForce);
}

double LaunchForce::CalculateForce(Vec2 way, Vec2 direction, Landing landing) {
  if (landing == Landing::ByChance) landing = DrawLanding();
  if (landing == Landing::Beside) landing = Random::Range(0, 2) == 0 ? Landing::Far : Landing::Short;
  const Vec2 line = direction.Normalized();
  const double exact = ExactForce(way, line);
  if (landing == Landing::OnTarget) return exact + Random::Range(-accuracyError, accuracyError);
  const std::optional<double> before = landing == Landing::Short ? ForceBefore(way, line) : std::nullopt;
  const double most = before ? missVariantionNegative : missVariantionPositive;
  const double miss = exact + (isFlat ? most : Random::Range(0.0, most));
  return before ? std::min(miss, *before) : std::max(miss, ForceBeyond(way, line));
}

// The least speed that carries it over him.
double LaunchForce::ForceBeyond(Vec2 way, Vec2 line) const {
  const Vec2 on{way.x < 0 ? -1.0 : 1.0, 0};
  return std::max({ExactForce(way + overHead - on, line), ExactForce(way + overHead + on, line),
                   ExactForce(way - chest + on * clearMiss, line)});
}

// The most that lets it come down before him, if it doesn't roll on into him.
std::optional<double> LaunchForce::ForceBefore(Vec2 way, Vec2 line) const {
  constexpr double fastRoll = 22;
  if (std::abs(way.x) < clearMiss) return std::nullopt;
  const double force = ExactForce(way - chest + Vec2{way.x < 0 ? clearMiss : -clearMiss, 0}, line);
  if (force * std::abs(line.x) > fastRoll) return std::nullopt;
  return force;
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

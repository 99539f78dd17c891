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

constexpr double clearMiss = 5;  // from where it comes down to him, at least
constexpr Vec2 overHead{0, 5};   // above his chest, with room for a ball
constexpr Vec2 belly{0, 2};      // from his chest, up or down: a shot that is to hit strays no further

}  // namespace

void LaunchForce::Describe(Type<LaunchForce>& type) {
  type.Fields<&LaunchForce::projectile, &LaunchForce::projectileSize, &LaunchForce::sizeOfShootingParabola,
              &LaunchForce::maxShootingForce, &LaunchForce::projectileGravScale,
              &LaunchForce::hitProbabilities, &LaunchForce::accuracyError,
              &LaunchForce::missVariantionPositive, &LaunchForce::missVariantionNegative,
              &LaunchForce::isFlat>();
}

Vec2 LaunchForce::WayToPlayer(Vec2 from) {
  const PlayerDynamicHolder* player = PlayerDynamicHolder::Instance();
  return player ? player->Object().Position() + Lob::chest - from : Vec2{};
}

SceneObject* LaunchForce::Shoot(Vec2 muzzle, int damage, Component& owner, Landing landing) {
  const Vec2 way = WayToPlayer(muzzle);
  if (way == Vec2{}) return nullptr;
  if (landing == Landing::ByChance) landing = DrawLanding();
  const Vec2 above{0, FreeArc(muzzle, landing)};
  return ShootAlong((way + above).Normalized(), muzzle, damage, owner, landing);
}

// Where he can't aim as he likes, he looks for a flatter way first, then for a higher one: past all that
// stands there, or else past earth and rock. A miss that meets a roof would come down on the player.
double LaunchForce::FreeArc(Vec2 muzzle, Landing landing) const {
  constexpr double longestFlight = 5;  // seconds
  constexpr double steepest = 4;       // of its way
  constexpr int steps = 12;
  Lob lob = Lob::AtPlayer(projectile, muzzle);
  const Vec2 way = WayToPlayer(muzzle);
  lob.to = muzzle + way + (landing == Landing::OnTarget ? Vec2{} : overHead);
  lob.radius *= projectileSize;
  const double gravity = Physics::gravity.Length() * lob.gravityScale;
  const double highest = std::min(gravity * longestFlight * longestFlight / 2, steepest * std::abs(way.x));
  for (const bool meetsNothing : {true, false})
    for (const double end : {0.0, highest})
      for (int i = 0; i < steps; ++i) {
        const double arc = Lerp(sizeOfShootingParabola, end, static_cast<double>(i) / steps);
        if (lob.GetsThrough(way + Vec2{0, arc}, maxShootingForce, meetsNothing)) return arc;
      }
  return sizeOfShootingParabola;
}

SceneObject* LaunchForce::ShootAlong(Vec2 line, Vec2 muzzle, int damage, Component& owner, Landing landing) {
  const Vec2 way = WayToPlayer(muzzle);
  if (landing == Landing::ByChance) landing = DrawLanding();
  // No speed misses him along a line that leads straight to him, and none hits him along a line below that.
  const bool hits = landing == Landing::OnTarget;
  const bool isTooFlat = (hits ? ExactForce(way, line) : ForceBeyond(way, line)) >= maxShootingForce;
  if (isTooFlat) line = (way + overHead * (hits ? 1 : 3)).Normalized();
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
  if (landing == Landing::OnTarget)
    return std::clamp(exact + Random::Range(-accuracyError, accuracyError), ExactForce(way - belly, line),
                      ExactForce(way + belly, line));
  const std::optional<double> before = landing == Landing::Short ? ForceBefore(way, line) : std::nullopt;
  const double most = before ? missVariantionNegative : missVariantionPositive;
  const double miss = exact + (isFlat ? most : Random::Range(0.0, most));
  return before ? std::min(miss, *before) : std::max(miss, ForceBeyond(way, line));
}

// The least speed that carries it over him.
double LaunchForce::ForceBeyond(Vec2 way, Vec2 line) const {
  constexpr double breadth = 2;  // of him, to either side
  const Vec2 on{way.x < 0 ? -1.0 : 1.0, 0};
  return std::max({ExactForce(way + overHead - on * breadth, line),
                   ExactForce(way + overHead + on * breadth, line),
                   ExactForce(way - Lob::chest + on * clearMiss, line)});
}

// The most that lets it come down before him, if it doesn't roll on into him.
std::optional<double> LaunchForce::ForceBefore(Vec2 way, Vec2 line) const {
  constexpr double fastRoll = 22;
  if (std::abs(way.x) < clearMiss) return std::nullopt;
  const double force = ExactForce(way - Lob::chest + Vec2{way.x < 0 ? clearMiss : -clearMiss, 0}, line);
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

#include "game/play/enemies/lob_aim.h"

#include <algorithm>
#include <cmath>

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/physics.h"
#include "game/base/debug_drawable.h"
#include "game/play/enemies/lob.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/player/player_dynamic_holder.h"

namespace quill {

namespace {

constexpr double clearMiss = 5;  // minimum distance between the postman and the point where a miss lands
constexpr Vec2 overHead{0, 5};   // from the postman's chest to above his head, with clearance for a ball
constexpr Vec2 belly{0, 2};      // how far above or below the postman's chest a hit may land

}  // namespace

void LobAim::Describe(Type<LobAim>& type) {
  type.AddFields<&LobAim::projectile, &LobAim::projectileSize, &LobAim::sizeOfShootingParabola,
                 &LobAim::maxShootingForce, &LobAim::projectileGravScale, &LobAim::hitProbabilities,
                 &LobAim::accuracyError, &LobAim::missVariantionPositive, &LobAim::missVariantionNegative,
                 &LobAim::isFlat>();
}

Vec2 LobAim::OffsetToPlayer(Vec2 from) {
  const PlayerDynamicHolder* player = PlayerDynamicHolder::Instance();
  return player ? player->Object().Position() + Lob::chest - from : Vec2{};
}

SceneObject* LobAim::Shoot(Vec2 muzzle, int damage, Component& owner, Landing landing) {
  const Vec2 offset = OffsetToPlayer(muzzle);
  if (offset == Vec2{}) return nullptr;
  if (landing == Landing::ByChance) landing = ChooseLanding();
  const Vec2 above{0, AimHeightAbovePostman(muzzle, landing)};
  return ShootAlong((offset + above).Normalized(), muzzle, damage, owner, landing);
}

// Tries the preferred arc, then flatter ones, then higher ones. If none is clear of all obstacles, tries
// again and avoids only terrain. The path of a miss must be clear up to a point above the postman's head;
// otherwise, the shot could hit a roof there and drop onto him.
double LobAim::AimHeightAbovePostman(Vec2 muzzle, Landing landing) const {
  constexpr double longestFlight = 5;  // seconds
  constexpr double steepest = 4;       // height per unit of horizontal distance
  constexpr int steps = 12;
  Lob lob = Lob::AtPlayer(projectile, muzzle);
  const Vec2 offset = OffsetToPlayer(muzzle);
  lob.to = muzzle + offset + (landing == Landing::OnTarget ? Vec2{} : overHead);
  lob.radius *= projectileSize;
  const double gravity = Physics::gravity.Length() * lob.gravityScale;
  const double highest = std::min(gravity * longestFlight * longestFlight / 2, steepest * std::abs(offset.x));
  for (const bool avoidsObjects : {true, false})
    for (const double end : {0.0, highest})
      for (int i = 0; i < steps; ++i) {
        const double arc = Lerp(sizeOfShootingParabola, end, static_cast<double>(i) / steps);
        if (lob.IsClear(offset + Vec2{0, arc}, maxShootingForce, avoidsObjects)) return arc;
      }
  return sizeOfShootingParabola;
}

SceneObject* LobAim::ShootAlong(Vec2 line, Vec2 muzzle, int damage, Component& owner, Landing landing) {
  const Vec2 offset = OffsetToPlayer(muzzle);
  if (landing == Landing::ByChance) landing = ChooseLanding();
  // If the line is too flat to hit the postman or, for a miss, to clear him at any speed, aim higher.
  const bool hits = landing == Landing::OnTarget;
  const bool isTooFlat =
      (hits ? SpeedToHit(offset, line) : SpeedToOvershoot(offset, line)) >= maxShootingForce;
  if (isTooFlat) line = (offset + overHead * (hits ? 1 : 3)).Normalized();
  const double force = CalculateForce(offset, line, landing);
  SceneObject* shot = EnemyShot::Shoot(projectile, muzzle, line * force, damage, owner);
  if (shot) shot->SetLocalScale({projectileSize, projectileSize});
  return shot;
}

void LobAim::ShootVolley(Vec2 muzzle, int damage, Component& owner) {
  using enum Landing;
  constexpr Landing landings[]{ByChance, Far, Short};
  for (int i = 0; i < volleyAmmount; ++i) Shoot(muzzle, damage, owner, landings[i]);
  volleyAmmount = volleyAmmount % 3 + 1;
}

// The speed that hits the target, or `maxShootingForce` if no lower speed does.
double LobAim::SpeedToHit(Vec2 offset, Vec2 line) const {
  return std::min(Lob{{}, offset, projectileGravScale}.LaunchSpeedAlong(line), maxShootingForce);
}

double LobAim::CalculateForce(Vec2 offset, Vec2 direction, Landing landing) {
  if (landing == Landing::ByChance) landing = ChooseLanding();
  if (landing == Landing::Beside) landing = Random::Range(0, 2) == 0 ? Landing::Far : Landing::Short;
  const Vec2 line = direction.Normalized();
  const double exact = SpeedToHit(offset, line);
  if (landing == Landing::OnTarget)
    return std::clamp(exact + Random::Range(-accuracyError, accuracyError), SpeedToHit(offset - belly, line),
                      SpeedToHit(offset + belly, line));
  const std::optional<double> before =
      landing == Landing::Short ? SpeedToFallShort(offset, line) : std::nullopt;
  const double most = before ? missVariantionNegative : missVariantionPositive;
  const double miss = exact + (isFlat ? most : Random::Range(0.0, most));
  return before ? std::min(miss, *before) : std::max(miss, SpeedToOvershoot(offset, line));
}

// The lowest speed at which a shot passes over the postman.
double LobAim::SpeedToOvershoot(Vec2 offset, Vec2 line) const {
  constexpr double breadth = 2;  // of the postman, to either side
  const Vec2 on{offset.x < 0 ? -1.0 : 1.0, 0};
  return std::max({SpeedToHit(offset + overHead - on * breadth, line),
                   SpeedToHit(offset + overHead + on * breadth, line),
                   SpeedToHit(offset - Lob::chest + on * clearMiss, line)});
}

// The highest speed at which a shot lands in front of the postman and doesn't roll into him, if any.
std::optional<double> LobAim::SpeedToFallShort(Vec2 offset, Vec2 line) const {
  constexpr double fastRoll = 22;
  if (std::abs(offset.x) < clearMiss) return std::nullopt;
  const double force = SpeedToHit(offset - Lob::chest + Vec2{offset.x < 0 ? clearMiss : -clearMiss, 0}, line);
  if (force * std::abs(line.x) > fastRoll) return std::nullopt;
  return force;
}

void LobAim::DrawDebug(Pencil& pencil, Vec2 muzzle, double arc) const {
  const Vec2 offset = OffsetToPlayer(muzzle), line = (offset + Vec2{0, arc}).Normalized();
  pencil.DrawFlight(muzzle, line * SpeedToHit(offset, line), Physics::gravity * projectileGravScale,
                    {1, 0, 0});
}

LobAim::Landing LobAim::ChooseLanding() { return DoHitTarget() ? Landing::OnTarget : Landing::Beside; }

bool LobAim::DoHitTarget() {
  if (hitProbabilities.empty()) return true;
  const std::size_t entry = std::min<std::size_t>(shotCount++, hitProbabilities.size()) - 1;
  return Random::Value() * 100 < hitProbabilities[entry];
}

}  // namespace quill

#include "game/play/player/shooting_manager.h"

#include <algorithm>
#include <array>

#include "engine/physics/queries.h"
#include "engine/time/clock.h"
#include "game/base/cheats.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/hits/flight.h"
#include "game/play/hits/shelter.h"
#include "game/play/hits/shown_radii.h"
#include "game/play/player/trajectory_display.h"
#include "game/play/shots/balls/bounty_bullet.h"
#include "game/play/shots/tap_trigger.h"
#include "game/play/structures/barricade.h"
#include "game/profile/catalogue/game_item.h"

namespace quill::ShootingManager {

namespace {

Held disabled;

std::uint32_t CollisionLayers() {
  static constexpr const char* names[] = {"Default",     "Concrete",  "enemy",
                                          "enemyHand",   "Ground",    "walkingEnemy",
                                          "player",      "Shield",    "penetratingProjectile",
                                          "flyingEnemy", "JellyEnemy"};
  std::uint32_t mask = 0;
  for (const char* name : names)
    if (const int layer = Layers::Number(name); layer >= 0) mask |= Layers::Mask(layer);
  return mask;
}

bool StopsPath(Vec2 at, double radius, std::uint32_t layers, bool isClear) {
  Collider* buffer[32];
  const auto found = Physics::InCircle(at, radius, buffer, {.layers = layers});
  return std::ranges::any_of(found, [&](const Collider* each) {
    const Tag tag = each->Object().tag;
    return tag != Tags::Fan && tag != Tags::Cable && (isClear || tag != Tags::Player1);
  });
}

// Whoever dies or breaks lets the bullet through. What becomes of wood and stone, the dots don't tell.
enum class Obstacle { None, ThrowsBack, Hides };

Obstacle KindOf(const SceneObject& object, bool isSolid) {
  if (object.GetInParents<Barricade>() || object.GetInParents<Shelter>()) return Obstacle::Hides;
  if (object.tag == Tags::Barrel) return Obstacle::ThrowsBack;
  return isSolid && object.Parent() && !object.GetInParents<IDamageable>() ? Obstacle::ThrowsBack
                                                                           : Obstacle::None;
}

// Turns the flight back where a wall stands in the way of its next step.
Obstacle MeetObstacle(Flight& flight) {
  Physics::Hit buffer[10];
  const Vec2 next = flight.position + flight.velocity * Time::physicsStep;
  for (const Physics::Hit& each : Physics::LineAll(flight.position, next, buffer,
                                                   {.layers = Layers::TouchedBy(Layer::playerProjectile)})) {
    const Obstacle kind = KindOf(each.Object(), !each.collider->IsTrigger());
    if (kind == Obstacle::None) continue;
    flight.ThrowBack(each.point, each.normal);
    return kind;
  }
  return Shelter::Parts(next, flight.position) ? Obstacle::Hides : Obstacle::None;
}

bool PassesNear(std::span<const Vec2> points, Vec2 target, double maxDeviation) {
  return std::ranges::any_of(points, [&](Vec2 each) { return Distance(each, target) < maxDeviation; });
}

}  // namespace

int DrawTrajectory(std::span<Vec2> result, const ShotPath& shot) {
  const std::uint32_t layers = CollisionLayers() & Layers::TouchedBy(shot.layer);
  Flight flight{.position = shot.start,
                .velocity = shot.velocity,
                .gravityScale = shot.gravityScale,
                .isHeavy = shot.isHeavy};
  int written = 0;
  for (Vec2& point : result) {
    const Vec2 before = flight.velocity;
    if (!shot.isBeam) flight.Bend();
    if (Cheats::fanDebugging && flight.velocity != before)  // until the next frame draws the path anew
      ShownRadii::ShowRadius(flight.position, {0, 0, 1, 1}, 0, 0);
    flight.Move();
    point = flight.position;
    ++written;
    const bool isClear = written * Time::physicsStep > clearTime;
    if (StopsPath(flight.position, shot.radius, layers, isClear)) break;
  }
  return written;
}

int DrawRicochetTrajectory(std::span<Vec2> result, const ShotPath& shot) {
  Flight flight{.position = shot.start, .velocity = shot.velocity};
  int written = 0, ricochets = 0;
  for (Vec2& point : result) {
    Obstacle met = Obstacle::None;
    while ((met = MeetObstacle(flight)) == Obstacle::ThrowsBack)
      if (++ricochets > BountyBullet::usualRicochets) return written;
    if (met == Obstacle::Hides) return written;
    flight.Move();
    point = flight.position;
    ++written;
  }
  return written;
}

double HighestPoint(const ShotPath& shot) {
  std::array<Vec2, 160> points;
  const int count = DrawTrajectory(points, shot);
  return std::max_element(points.begin(), points.begin() + count, [](Vec2 a, Vec2 b) { return a.y < b.y; })
      ->y;
}

Hold DisableShooting() { return disabled.Take(); }
bool CanShoot() { return !disabled && !TapTrigger::IsAwaited(); }

bool IsTutorialTargetHit(std::span<const Vec2> path, std::span<const Vec2> targets, double maxDeviation) {
  return std::ranges::all_of(targets, [&](Vec2 each) { return PassesNear(path, each, maxDeviation); });
}

}  // namespace quill::ShootingManager

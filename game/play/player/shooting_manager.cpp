#include "game/play/player/shooting_manager.h"

#include <algorithm>
#include <array>

#include "engine/physics/queries.h"
#include "engine/time/clock.h"
#include "game/play/hits/flight.h"
#include "game/play/player/trajectory_display.h"
#include "game/play/shots/tap_trigger.h"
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
  return std::any_of(found.begin(), found.end(), [&](const Collider* each) {
    const std::string& tag = each->Object().tag;
    return tag != "Fan" && tag != "Cable" && (isClear || tag != "Player1");
  });
}

bool PassesNear(std::span<const Vec2> points, Vec2 target, double maxDeviation) {
  return std::any_of(points.begin(), points.end(),
                     [&](Vec2 each) { return Distance(each, target) < maxDeviation; });
}

}  // namespace

int DrawTrajectory(std::span<Vec2> result, const ShotPath& shot) {
  const std::uint32_t layers = CollisionLayers();
  Flight flight{.position = shot.start, .velocity = shot.velocity, .gravityScale = shot.gravityScale};
  int written = 0;
  for (Vec2& point : result) {
    flight.Bend();
    flight.Move();
    point = flight.position;
    ++written;
    const bool isClear = written * Time::physicsStep > clearTime;
    if (StopsPath(flight.position, shot.radius, layers, isClear)) break;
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

bool IsTutorialTargetHit(std::span<const Vec2> points, double maxDeviation) {
  constexpr Vec2 target{13, 6}, controlTarget{-4.7, 3.6};
  return PassesNear(points, target, maxDeviation) && PassesNear(points, controlTarget, maxDeviation);
}

}  // namespace quill::ShootingManager

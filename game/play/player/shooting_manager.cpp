#include "game/play/player/shooting_manager.h"

#include <algorithm>
#include <array>

#include "engine/physics/body.h"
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

RefCountedFlag disabled;

std::uint32_t LayersThatStopShots() {
  static constexpr const char* names[] = {"Default",     "Concrete",  "enemy",
                                          "enemyHand",   "Ground",    "walkingEnemy",
                                          "player",      "Shield",    "penetratingProjectile",
                                          "flyingEnemy", "JellyEnemy"};
  std::uint32_t mask = 0;
  for (const char* name : names)
    if (const int layer = Layers::Number(name); layer >= 0) mask |= Layers::Mask(layer);
  return mask;
}

// Sweeps a circle along the step: at high speed, checking only its end would miss edges that the shot grazes.
bool IsStepBlocked(Vec2 from, Vec2 to, double radius, std::uint32_t layers, bool hasLeftPostman) {
  Physics::Hit buffer[32];
  const auto met =
      Physics::CastCircleAll(from, radius, to - from, Distance(from, to), buffer, {.layers = layers});
  return std::ranges::any_of(met, [&](const Physics::Hit& each) {
    const Tag tag = each.Object().tag;
    return tag != Tags::Fan && tag != Tags::Cable && (hasLeftPostman || tag != Tags::Player1);
  });
}

// In the tower, the preview shows the bullet's path. This is what the path does at an obstacle.
enum class Obstacle {
  None,        // the bullet flies on, for example through enemies that die
  ThrowsBack,  // the bullet bounces off, even off the bottles that power an enemy's shield
  Hides,       // structures and shields end the preview
};

Obstacle ObstacleKind(const Physics::Hit& hit) {
  const SceneObject& object = hit.Object();
  if (object.GetInParents<Barricade>() || object.GetInParents<Shelter>()) return Obstacle::Hides;
  if (object.tag == Tags::Barrel) return Obstacle::ThrowsBack;
  const Body* body = hit.collider->AttachedBody();
  const bool gives = object.GetInParents<IDamageable>() && !(body && body->Kind() == BodyType::Static);
  return !hit.collider->IsTrigger() && object.Parent() && !gives ? Obstacle::ThrowsBack : Obstacle::None;
}

// Shields also stop a bullet that only grazes them.
bool TouchesShieldInNextStep(const Flight& flight, double radius) {
  Physics::Hit buffer[10];
  const double reach = flight.velocity.Length() * Time::physicsStep;
  return std::ranges::any_of(
      Physics::CastCircleAll(flight.position, radius, flight.velocity, reach, buffer,
                             {.layers = Layers::TouchedBy(Layer::playerProjectile)}),
      [](const Physics::Hit& each) { return each.Object().GetInParents<Shelter>() != nullptr; });
}

// Reflects the flight if an obstacle lies within its next step.
Obstacle BounceOffObstacle(Flight& flight, double radius) {
  Physics::Hit buffer[10];
  const Vec2 next = flight.position + flight.velocity * Time::physicsStep;
  for (const Physics::Hit& each : Physics::LineAll(flight.position, next, buffer,
                                                   {.layers = Layers::TouchedBy(Layer::playerProjectile)})) {
    const Obstacle kind = ObstacleKind(each);
    if (kind == Obstacle::None) continue;
    flight.Bounce(each.point, each.normal);
    return kind;
  }
  return TouchesShieldInNextStep(flight, radius) ? Obstacle::Hides : Obstacle::None;
}

bool PassesNear(std::span<const Vec2> points, Vec2 target, double maxDeviation) {
  return std::ranges::any_of(points, [&](Vec2 each) { return Distance(each, target) < maxDeviation; });
}

}  // namespace

int DrawTrajectory(std::span<Vec2> result, const ShotPath& shot) {
  const std::uint32_t layers = LayersThatStopShots() & Layers::TouchedBy(shot.layer);
  Flight flight{.position = shot.start,
                .velocity = shot.velocity,
                .gravityScale = shot.gravityScale,
                .isHeavy = shot.isHeavy,
                .layer = shot.layer};
  int written = 0;
  for (Vec2& point : result) {
    const Vec2 before = flight.velocity;
    if (!shot.isBeam) flight.ApplyDeflectors();
    if (Cheats::fanDebugging && flight.velocity != before)  // debug dot that lasts one frame, like the path
      ShownRadii::ShowRadius(flight.position, {0, 0, 1, 1}, 0, 0);
    const Vec2 from = flight.position;
    flight.Move();
    point = flight.position;
    ++written;
    const double time = written * Time::physicsStep;
    const bool hasBurst = shot.fuse > 0 && time >= shot.fuse;
    if (hasBurst || IsStepBlocked(from, point, shot.radius, layers, time > shooterGraceTime)) break;
  }
  return written;
}

int DrawRicochetTrajectory(std::span<Vec2> result, const ShotPath& shot) {
  Flight flight{.position = shot.start, .velocity = shot.velocity};
  int written = 0, ricochets = 0;
  for (Vec2& point : result) {
    Obstacle met = Obstacle::None;
    while ((met = BounceOffObstacle(flight, shot.radius)) == Obstacle::ThrowsBack)
      if (++ricochets > BountyBullet::defaultRicochets) return written;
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

ScopedHold DisableShooting() { return disabled.Acquire(); }
bool CanShoot() { return !disabled && !TapTrigger::IsTapAwaited(); }

bool IsTutorialTargetHit(std::span<const Vec2> path, std::span<const Vec2> targets, double maxDeviation) {
  return std::ranges::all_of(targets, [&](Vec2 each) { return PassesNear(path, each, maxDeviation); });
}

}  // namespace quill::ShootingManager

#include "game/play/shots/projectile.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "engine/render/trail_renderer.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/play/hits/flight.h"
#include "game/play/level/level_events.h"
#include "game/play/level/postman.h"
#include "game/play/shots/swallowed_shot.h"

namespace quill {

namespace {

constexpr double lowest = -50, highest = 180;  // vertical limits of the play area
constexpr double farthest = 100;               // largest distance of a shot to the right of its start
constexpr double stageReach = 70;              // distance from the postman to the right end of his stage
constexpr double spareTime = 3 * Time::physicsStep;

}  // namespace

void Projectile::Describe(Type<Projectile>& type) {
  type.AddFields<&Projectile::boostPercent, &Projectile::isHeavy>();
}

void Projectile::OnCreate() {
  rb = Get<Body>();
  trail = GetInChildren<TrailRenderer>(true);
  edge = Object().Position().x + farthest;
}

// Called when the stage is passed: the shot must not reach the next one, where its crater would leave the
// postman in a hole. The limit is measured from the postman, since some shots start far ahead of him, such as
// bones that fly out of a pot.
void Projectile::SetEdgeBeforeNextStage() {
  const Postman* postman = Postman::Instance();
  edge = (postman ? postman->Object() : Object()).Position().x + stageReach;
}

void Projectile::Shoot(Vec2 direction, double force) {
  if (isBoosted) ApplyBoost();
  if (Object().Layer() != Layer::enemyProjectile) {
    flight = anyInFlight.Acquire();
    LevelEvents::stagePassed.Add(this, &Projectile::SetEdgeBeforeNextStage);
    // A later impact could open the ground under the postman, who has just landed on the next stage.
    LevelEvents::stageEntered.Add(this, &Projectile::End);
  }
  Get<Body>()->SetVelocity(direction * force);
  Object().Add<FlyingShot>().isHeavy = isHeavy;
}

std::vector<Projectile::Approach> Projectile::FindShotsAboutToTouch(const Collider& what) {
  constexpr double time = 2 * Time::physicsStep, ahead = 4, nose = 0.5;
  constexpr std::uint32_t live = Layers::Mask(Layer::playerProjectile) |
                                 Layers::Mask(Layer::penetratingProjectile) |
                                 Layers::Mask(Layer::undergroundObjects);
  const Rect bounds = what.Bounds();
  std::vector<Approach> shots;
  Collider* buffer[8];
  for (const Collider* each :
       Physics::InBox(bounds.Center(), bounds.Size() + Vec2{ahead, ahead} * 2, 0, buffer,
                      {.layers = live & Layers::TouchedBy(what.Object().Layer())})) {
    auto* shot = each->Object().GetInParents<Projectile>();
    const Body* body = each->AttachedBody();
    if (!shot || !body || std::ranges::count(shots, shot, &Approach::shot) > 0) continue;
    const double radius = each->Bounds().Size().y / 2;
    Physics::Hit met[8];
    for (const Physics::Hit& hit : Physics::CastCircleAll(body->Object().Position(), radius, body->Velocity(),
                                                          body->Speed() * time + nose, met,
                                                          {.layers = Layers::Mask(what.Object().Layer())}))
      if (hit.collider == &what) shots.push_back({shot, hit.center});
  }
  return shots;
}

void Projectile::OnFrame() {
  const Vec2 at = Object().Position();
  if (at.y < lowest || at.y > highest || at.x > edge) End();
}

void Projectile::OnDisable() {
  if (trail) trail->Clear();
}

void Projectile::MarkAsOver() {
  if (std::exchange(isFlightOver, true)) return;
  flight.Release();
  projectileDisabled.Raise();
}

void Projectile::End() {
  MarkAsOver();
  Object().Destroy();
}

void Projectile::Ignore(const Projectile& other) { rb->Ignore(*other.rb); }

void Projectile::DisableCollisions(double seconds) {
  for (Collider* each : Object().GetAllInChildren<Collider>()) each->SetEnabled(false);
  Invoke(&Projectile::EnableCollisions, seconds);
}

void Projectile::EnableCollisions() {
  for (Collider* each : Object().GetAllInChildren<Collider>()) each->SetEnabled(true);
}

void Projectile::SetLayers(double harmfulSpeed) {
  thisFrameSpeed = rb->Speed();
  if (thisFrameSpeed == harmfulSpeed || canDealDamage == (thisFrameSpeed > harmfulSpeed)) return;
  canDealDamage = !canDealDamage;
  MoveToLayer(canDealDamage ? Layer::playerProjectile : Layer::spentProjectile);
}

// Skips the star collector that the pet cat attaches to shots, since it must stay on its own layer.
// Otherwise, the shot would hit everything in the collector's range.
void Projectile::MoveToLayer(int layer) {
  for (Collider* each : Object().GetAllInChildren<Collider>(true))
    if (each->Object().Layer() != Layer::NoContact) each->Object().SetLayer(layer);
}

HitResult Projectile::StrikeUnlessJustStruck(const SceneObject& other, DamageArgs hit) {
  auto* target = other.GetInParents<IDamageable>();
  if (!target || (target == lastStruck && Time::Now() < sparedUntil)) return HitResult::Ignored;
  hit.Type = KillerType::CannonBall;
  hit.Point = other.Position();
  const HitResult answer = Strike(*target, hit);
  if (answer == HitResult::Ignored) return answer;
  lastStruck = target;
  sparedUntil = Time::Now() + spareTime;
  return answer;
}

void Projectile::ContinueFlight(Vec2 from, Vec2 velocity) {
  Object().SetPosition(from);
  rb->SetVelocity(velocity);
  if (trail) trail->AddPoint(from);
}

void Projectile::EndInside(const Collider& jelly) {
  if (isFlightOver) return;
  SwallowedShot::Sink(*Object().Find("Picture"), jelly);
  End();
}

}  // namespace quill

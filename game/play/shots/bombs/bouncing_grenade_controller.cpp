#include "game/play/shots/bombs/bouncing_grenade_controller.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/base/tags.h"

namespace quill {

COMPONENT(BouncingGrenadeController);

namespace {

constexpr double still = 0.001;  // units per physics step
constexpr int stepsUntilAtRest = 3;
constexpr double rearmTime = 0.05;  // seconds; one impact may cause several contacts

}  // namespace

void BouncingGrenadeController::Describe(Type<BouncingGrenadeController>& type) {
  type.InheritFrom<ExplosiveProjectile>();
  type.AddFields<&BouncingGrenadeController::bounceAmount, &BouncingGrenadeController::isSpinning,
                 &BouncingGrenadeController::finalExplosionObj, &BouncingGrenadeController::finalAudioType>();
}

void BouncingGrenadeController::ApplyBoost() {
  ExplosiveProjectile::ApplyBoost();
  bounceAmount += static_cast<int>(boostPercent * bounceAmount / 100);
}

void BouncingGrenadeController::OnEnable() {
  explosionCounts = 0;
  canExplode = true;
  rotationSpeed = isSpinning ? Random::Range(-12.0, -5.0) : 0;
}

void BouncingGrenadeController::OnPhysicsStep() {
  const Vec2 at = Object().Position();
  stepsAtRest = (at - lastPosition).Length() < still ? stepsAtRest + 1 : 0;
  lastPosition = at;
  Object().SetAngle(Object().Angle() + rotationSpeed);
  if (explosionCounts > 0) SlowReturn();
  if (stepsAtRest >= stepsUntilAtRest) Bounce(at);
}

void BouncingGrenadeController::OnContact(const Contact& contact) {
  if (canExplode) {
    canExplode = false;
    Invoke(&BouncingGrenadeController::ResetExplode, rearmTime);
    Bounce(contact.points.empty() ? Object().Position() : contact.points[0]);
  }
  // The barrel explodes instead, so the grenade skips its remaining explosions.
  if (contact.other && contact.other->tag == Tags::Barrel) End();
}

void BouncingGrenadeController::Bounce(Vec2 impact) {
  if (explosionCounts >= bounceAmount) return;
  const bool isLast = ++explosionCounts >= bounceAmount;
  if (isLast) PrepareLastExplosion();
  Burst(impact, Object().Position());
  if (isLast) End();
}

void BouncingGrenadeController::PrepareLastExplosion() {
  if (finalExplosionObj.empty()) return;
  explosionObj = finalExplosionObj;
  audioType = finalAudioType;
}

// Called when the bomb is shot down. This explosion is the last one.
void BouncingGrenadeController::Explode(const Collider* other) {
  PrepareLastExplosion();
  ExplosiveProjectile::Explode(other);
}

}  // namespace quill

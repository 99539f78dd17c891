#include "game/play/enemies/shield_generator.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/render/particle_system.h"
#include "game/play/hits/flight.h"
#include "game/play/structures/explodable.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ShieldGenerator);

void ShieldGenerator::Describe(Type<ShieldGenerator>& type) {
  type.AddFields<&ShieldGenerator::shieldTransform, &ShieldGenerator::isManuallyActivated>();
  type.AddChildReferences<&ShieldGenerator::beam>();
}

void ShieldGenerator::Init() {
  if (!isManuallyActivated) ForceAlert();
}

void ShieldGenerator::ForceAlert() {
  if (!isDeactivated) beam->Play();
}

void ShieldGenerator::OnPhysicsStep() {
  if (IsInited && footing.DetectLoss(Object())) Get<Body>()->SetKind(BodyType::Dynamic);
  AimBeamAtShield();
}

// Turns the stream toward the shield and sets its speed so that the bubbles burst at the shield's rim.
void ShieldGenerator::AimBeamAtShield() const {
  constexpr double rim = 1.28;  // radius of a shield of size 1
  if (!shieldTransform || isDeactivated) return;
  SceneObject& nozzle = beam->Object();
  const Vec2 toShield = shieldTransform->Position() - Object().Position();
  nozzle.SetAngle(toShield.Angle());
  const double length = toShield.Length() - Distance(nozzle.Position(), Object().Position()) -
                        rim * shieldTransform->LocalScale().y;
  beam->speed = std::max(0.0, length) / beam->lifetime.to;
}

// A ball that only rolls against the generator does no damage.
HitResult ShieldGenerator::Damage(const DamageArgs& hit) {
  if (hit.DoesNoDamage() || !Object().ActiveSelf()) return HitResult::Ignored;
  SwitchOff();
  SoundManager::PlayOnceAt(Object().Position(), "Generator_Explosion"_sound);
  for (Explodable* each : Object().GetAllInChildren<Explodable>())
    each->Explode(true, ScorchType::Smoke, false, false);
  Object().SetActive(false);
  Object().Destroy();
  return HitResult::Stopped;
}

// Debris can't break a generator that stands. One that has lost its ground breaks in a hard fall.
void ShieldGenerator::OnContact(const Contact& contact) {
  constexpr double hardFall = 8;
  const bool isShot =
      contact.other && contact.other->GetInParents<FlyingShot>();  // shots call `Damage` themselves
  if (Get<Body>()->Kind() == BodyType::Dynamic && contact.speed > hardFall && !isShot) Damage({});
}

void ShieldGenerator::SwitchOff() {
  if (std::exchange(isDeactivated, true)) return;
  if (beam) beam->Stop();
  generatorDisabled.Raise();
}

}  // namespace quill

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
  type.Fields<&ShieldGenerator::shieldTransform, &ShieldGenerator::isManuallyActivated>();
  type.Parts<&ShieldGenerator::beam>();
}

void ShieldGenerator::Init() {
  if (!isManuallyActivated) ForceAlert();
}

void ShieldGenerator::ForceAlert() {
  if (!isDeactivated) beam->Play();
}

void ShieldGenerator::OnPhysicsStep() {
  if (IsInited && footing.IsLost(Object())) Get<Body>()->SetKind(BodyType::Dynamic);
  BlowAtShield();
}

// The bubbles reach its rim as they burst, wherever it goes.
void ShieldGenerator::BlowAtShield() const {
  constexpr double rim = 1.28;  // of a shield of size 1
  if (!shieldTransform || isDeactivated) return;
  SceneObject& nozzle = beam->Object();
  const Vec2 way = shieldTransform->Position() - Object().Position();
  nozzle.SetAngle(way.Angle());
  const double length =
      way.Length() - Distance(nozzle.Position(), Object().Position()) - rim * shieldTransform->LocalScale().y;
  beam->speed = std::max(0.0, length) / beam->lifetime.to;
}

// A ball that only rolls against it does nothing.
HitAnswer ShieldGenerator::Damage(const DamageArgs& hit) {
  if (hit.IsTouch() || !Object().ActiveSelf()) return HitAnswer::Ignored;
  SwitchOff();
  SoundManager::PlayOnceAt(Object().Position(), "Generator_Explosion"_sound);
  for (Explodable* each : Object().GetAllInChildren<Explodable>())
    each->Explode(true, ScorchType::Smoke, false, false);
  Object().SetActive(false);
  Object().Destroy();
  return HitAnswer::Stopped;
}

// It stands firm in blasts and among splinters, but bears no fall.
void ShieldGenerator::OnContact(const Contact& contact) {
  constexpr double hardFall = 8;
  const bool isShot =
      contact.other && contact.other->GetInParents<FlyingShot>();  // which says itself what it does
  if (Get<Body>()->Kind() == BodyType::Dynamic && contact.speed > hardFall && !isShot) Damage({});
}

void ShieldGenerator::SwitchOff() {
  if (std::exchange(isDeactivated, true)) return;
  if (beam) beam->Stop();
  generatorDisabled.Raise();
}

}  // namespace quill

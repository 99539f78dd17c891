#include "game/play/enemies/fliers/pumpkin_witch.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/object/fields.h"
#include "engine/render/particle_system.h"
#include "engine/tween/tween.h"
#include "game/play/structures/wreck.h"
#include "game/ui/sound/hum.h"

namespace quill {

COMPONENT(PumpkinWitch);

void PumpkinWitch::Describe(Type<PumpkinWitch>& type) {
  type.InheritFrom<FlyingEye>();
  type.AddFields<&PumpkinWitch::shootChargingTime>();
  type.AddChildReferences<&PumpkinWitch::DummyStaff, &PumpkinWitch::shootFX>();
  type.AddClipMethods<&PumpkinWitch::DetachStaff, &PumpkinWitch::Deactivate>();
}

void PumpkinWitch::Init() {
  FlyingEye::Init();
  Object().Add<Hum>().sound = "PumpkinWitchFly"_sound;
  chargingSound = &Object().Add<Hum>();
  chargingSound->sound = "PumpkinWitchChargeAttack"_sound;
  chargingSound->SetEnabled(false);
}

// --- Attack

void PumpkinWitch::OnAlert() {
  StopChargingAttack();
  FlyingEye::OnAlert();
  FlyToMiddle();
}

void PumpkinWitch::Arrive() {
  chargingSound->SetEnabled(true);
  shootFX->Play();
  Invoke(&PumpkinWitch::ThrowOrFlyOn, shootChargingTime);
}

void PumpkinWitch::ThrowOrFlyOn() {
  StopChargingAttack();
  FlyingEye::Arrive();
}

void PumpkinWitch::StopChargingAttack() {
  CancelInvoke(&PumpkinWitch::ThrowOrFlyOn);
  chargingSound->SetEnabled(false);
  shootFX->Stop();
}

// Called at the end of the clips for throws and wounds. Does nothing if the witch is already charging or
// flying.
void PumpkinWitch::FlyToNextArea() {
  if (!chargingSound->Enabled() && !HasDestination()) FlyingEye::FlyToNextArea();
}

// --- Wounds

void PumpkinWitch::Hurt(const DamageArgs&) {
  StopChargingAttack();
  anim->SetTrigger("hit");
  PlaySound("PumpkinWitchDamaged"_sound);
}

// The egg beater carries the dying witch off the screen.
void PumpkinWitch::FallOrVanish() {
  constexpr Vec2 offset{-70, 70};
  StopChargingAttack();
  anim->SetBool("die", true);
  Tween::Move(Object(), Object().Position() + offset, 2).With(Ease::InOutQuad).After(0.25);
}

void PumpkinWitch::DetachStaff() { Wreck{}.Release(*DummyStaff); }

void PumpkinWitch::Deactivate() { figure->Object().SetActive(false); }

}  // namespace quill

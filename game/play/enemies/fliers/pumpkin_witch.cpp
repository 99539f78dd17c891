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
  type.Inherit<FlyingEye>();
  type.Fields<&PumpkinWitch::shootChargingTime>();
  type.Parts<&PumpkinWitch::DummyStaff, &PumpkinWitch::shootFX>();
  type.ClipMethods<&PumpkinWitch::DetachStaff, &PumpkinWitch::Deactivate>();
}

void PumpkinWitch::Init() {
  FlyingEye::Init();
  Object().Add<Hum>().sound = "PumpkinWitchFly"_sound;
  charm = &Object().Add<Hum>();
  charm->sound = "PumpkinWitchChargeAttack"_sound;
  charm->SetEnabled(false);
}

// --- Her turn

void PumpkinWitch::OnAlert() {
  StopCharging();
  FlyingEye::OnAlert();
  FlyToMiddle();
}

void PumpkinWitch::Arrive() {
  charm->SetEnabled(true);
  shootFX->Play();
  Invoke(&PumpkinWitch::Decide, shootChargingTime);
}

void PumpkinWitch::Decide() {
  StopCharging();
  FlyingEye::Arrive();
}

void PumpkinWitch::StopCharging() {
  CancelInvoke(&PumpkinWitch::Decide);
  charm->SetEnabled(false);
  shootFX->Stop();
}

// Both a throw and a wound end with it, and one may end while she is about the next thing already.
void PumpkinWitch::FlyToNextArea() {
  if (!charm->Enabled() && !IsUnderWay()) FlyingEye::FlyToNextArea();
}

// --- Wounds

void PumpkinWitch::Hurt(const DamageArgs&) {
  StopCharging();
  anim->SetTrigger("hit");
  PlaySound("PumpkinWitchDamaged"_sound);
}

// The beater runs away with her.
void PumpkinWitch::GoDown() {
  constexpr Vec2 way{-70, 70};
  StopCharging();
  anim->SetBool("die", true);
  Tween::Move(Object(), Object().Position() + way, 2).With(Ease::InOutQuad).After(0.25);
}

void PumpkinWitch::DetachStaff() { Wreck{}.Release(*DummyStaff); }

void PumpkinWitch::Deactivate() { figure->Object().SetActive(false); }

}  // namespace quill

// The pumpkin witch. At every stop it charges its spoon, then throws or flies on. Hits cancel the throw.
#pragma once

#include "game/play/enemies/fliers/flying_eye.h"

namespace quill {

class Hum;
class ParticleSystem;

class PumpkinWitch final : public FlyingEye {
 public:
  static void Describe(Type<PumpkinWitch>& type);

  void OnChildCollision(const Contact&) override {}  // falling pieces don't kill it

 protected:
  void Init() override;
  void OnAlert() override;
  void Arrive() override;
  void FlyToNextArea() override;
  void Hurt(const DamageArgs& hit) override;
  void FallOrVanish() override;

 private:
  void ThrowOrFlyOn();
  void StopChargingAttack();

  // --- Called by the death clip
  void DetachStaff();
  void Deactivate();

  double shootChargingTime = 1.2;  // seconds
  Ref<SceneObject> DummyStaff;     // a copy of the staff, which falls when the witch dies
  Ref<ParticleSystem> shootFX;
  Ref<Hum> chargingSound;
};

}  // namespace quill

// The pumpkin witch. At every stop a charm gathers around her spoon before she throws, or thinks better of it
// and flies on. A hit meanwhile costs her the turn.
#pragma once

#include "game/play/enemies/fliers/flying_eye.h"

namespace quill {

class Hum;
class ParticleSystem;

class PumpkinWitch final : public FlyingEye {
 public:
  static void Describe(Type<PumpkinWitch>& type);

  void OnChildCollision(const Contact&) override {}  // no plank knocks her off her beater

 protected:
  void Init() override;
  void OnAlert() override;
  void Arrive() override;
  void FlyToNextArea() override;
  void Hurt(const DamageArgs& hit) override;
  void GoDown() override;

 private:
  void Decide();  // to throw or not
  void StopCharging();

  // --- Called by the clip of her death
  void DetachStaff();
  void Deactivate();

  double shootChargingTime = 1.2;  // seconds
  Ref<SceneObject> DummyStaff;     // the one that falls
  Ref<ParticleSystem> shootFX;
  Ref<Hum> charm;  // heard while she charges
};

}  // namespace quill

// The mother of the flying eyes, in its ring. Each wound makes it call small eyes, which ride on the ring and
// block shots. When one heart is left, they leave the ring and guard the space in front of it.
#pragma once

#include <vector>

#include "game/play/enemies/fliers/flying_eye.h"

namespace quill {

class FlyingEyeBoss final : public FlyingEye {
 public:
  static void Describe(Type<FlyingEyeBoss>& type);

 protected:
  void Init() override;
  void OnAlert() override;
  void EnemyUpdate() override;
  void Hurt(const DamageArgs& hit) override;
  void FallOrVanish() override;

 private:
  // A place on the ring and the eye that was called to it.
  struct Seat {
    Ref<SceneObject> place;
    Ref<WingedEnemy> eye;
    double eyeSpawnedAt = 0;  // game time
  };
  Routine SpawnEyes();
  void MoveSmallEyes();
  void ProtectMotherEye();
  void DisableAnimator() { FlyingEye::FallOrVanish(); }  // called by the death clip

  TemplateName flyingEye;
  double eyesRotationSpeed = 45;  // degrees per second
  Ref<SceneObject> ring, ProtectionArea;
  std::vector<Seat> seats;
};

}  // namespace quill

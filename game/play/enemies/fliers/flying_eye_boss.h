// The mother of eyes, in her ring. Each wound makes her call small ones, which ride on the ring and are in
// the way. With her last heart left they leave it, to keep the sky before her.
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
  void GoDown() override;

 private:
  // A place on the ring, and who was called to it.
  struct Seat {
    Ref<SceneObject> place;
    Ref<WingedEnemy> eye;
    double calledAt = 0;  // game time
  };
  Routine SpawnEyes();
  void LeadEyes();
  void ProtectMotherEye();
  void DisableAnimator() { FlyingEye::GoDown(); }  // called by the clip

  TemplateName flyingEye;
  double eyesRotationSpeed = 45;  // degrees a second
  Ref<SceneObject> ring, ProtectionArea;
  std::vector<Seat> seats;
};

}  // namespace quill

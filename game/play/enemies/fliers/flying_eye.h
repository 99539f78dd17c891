// The flying eye. With every stop, it becomes more likely to lob something at the postman.
#pragma once

#include "game/play/enemies/fliers/winged_enemy.h"
#include "game/play/enemies/lob_aim.h"

namespace quill {

class FlyingEye : public WingedEnemy {
 public:
  static void Describe(Type<FlyingEye>& type);

 protected:
  void OnAlert() override;
  void Arrive() override;
  virtual void Attack();  // its clip ends with `FlyToNextArea`

 private:
  void Shoot();  // called by the clip

  LobAim launch;
  SoundName shootSound = "FireballShoot"_sound;
  int shootingFrequency = 40;  // percent by which the chance grows at each stop
  int currentShootingChance = 0;
  Ref<SceneObject> muzzle;
};

}  // namespace quill

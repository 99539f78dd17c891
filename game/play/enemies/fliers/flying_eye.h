// The flying eye. At every stop it is likelier to throw something at the player, in a high arc.
#pragma once

#include "game/play/enemies/fliers/winged_enemy.h"
#include "game/play/enemies/launch_force.h"

namespace quill {

class FlyingEye : public WingedEnemy {
 public:
  static void Describe(Type<FlyingEye>& type);

 protected:
  void OnAlert() override;
  void Arrive() override;
  virtual void Attack();  // flies on at its end

 private:
  void Shoot();  // called by the clip

  LaunchForce launch;
  SoundName shootSound = "FireballShoot"_sound;
  int shootingFrequency = 40;  // percent that each stop adds
  int currentShootingChance = 0;
  Ref<SceneObject> muzzle;
};

}  // namespace quill

// A jelly that spits at the postman in high arcs, and squashes itself before each shot.
#pragma once

#include "game/play/enemies/jellies/jelly_enemy.h"
#include "game/play/enemies/lob_aim.h"

namespace quill {

class ShootingJelly : public JellyEnemy {
 public:
  static void Describe(Type<ShootingJelly>& type);

  void ForceAlert() override;  // also makes it appear

 protected:
  void OnAlert() override;
  virtual bool MayShoot() const { return shootInPosition; }
  virtual void Shoot();

  LobAim launch;

 private:
  Routine Spit();

  double shootDelay = 1.5;
  double squash = 100;
  bool shootInPosition = true;  // false: shoots only after `ForceAlert`
  Ref<SceneObject> spawnParticle;
};

}  // namespace quill

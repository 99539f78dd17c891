// Base class of the bosses on the last two islands. The first shot that hits anything starts `BossLogic`.
// Bosses that enter from off screen also start some seconds after a shot that hit nothing. Each wound makes a
// boss flinch. The last wound starts its death animation. The stage counts the boss as dead only when that
// has ended.
#pragma once

#include <vector>

#include "game/play/enemies/enemy_controller.h"

namespace quill {

class Collider;

class BossBase : public EnemyController {
 public:
  static void Describe(Type<BossBase>& type);

 protected:
  void Init() override;
  void OnAlert() override;
  bool StaysAlert() const override { return true; }
  virtual Routine BossLogic() = 0;  // its behavior, from the alert to its death
  void Step(double speed);          // moves toward the postman for one frame
  void Hurt(const DamageArgs& hit) override;
  void PlayDeath(const DamageArgs& hit) override;
  void FallApart();         // for bosses without a death clip
  virtual void Collapse();  // plays the death clip, which calls `Perish`

 private:
  void Arrive() { SetSolid(!isDead); }  // called by the entrance clip: turns collisions on
  void SetSolid(bool solid);
  void OnPlayerShotFired();

  SoundName damageSound, deathSound;
  std::vector<Ref<Collider>> colliders;
};

}  // namespace quill

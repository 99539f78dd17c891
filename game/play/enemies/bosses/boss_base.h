// What every boss does: the first shot that strikes anything begins its play, and whoever comes from afar
// comes after a lost one, too. Each wound makes it flinch, and after the last one it goes down in its own
// time. Only then has the level one enemy less.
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
  bool FightsOn() const override { return true; }
  virtual Routine BossLogic() = 0;  // from then on, to its death
  void Step(double speed);          // a frame's walk towards the player
  void Hurt(const DamageArgs& hit) override;
  void DieOf(const DamageArgs& hit) override;
  void FallApart();         // for those without a death clip
  virtual void Collapse();  // its clip shows how, and calls Perish

 private:
  void Arrive() { SetSolid(!isDead); }  // called by the clips of those who come from afar
  void SetSolid(bool solid);
  void HearShot();

  SoundName damageSound, deathSound;
  std::vector<Ref<Collider>> colliders;
};

}  // namespace quill

// An enemy that operates a gun. When the enemy dies, the gun breaks, and the other way round.
#pragma once

#include "game/play/enemies/soldier.h"

namespace quill {

class EnemyGun;
class Hum;

class GunCrew : public Soldier {
 public:
  static void Describe(Type<GunCrew>& type);

 protected:
  void Init() override;
  void EnemyUpdate() override;
  void Interrupt() override;
  void PlayDeath(const DamageArgs& hit) override;

  Ref<EnemyGun> gun;
  Ref<Hum> creaking;  // plays while the barrel turns

 private:
  void DieWithGun();
};

}  // namespace quill

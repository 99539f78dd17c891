// A beet who serves a gun. He and his gun share one fate: when one of them falls, so does the other.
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
  void DieOf(const DamageArgs& hit) override;

  Ref<EnemyGun> gun;
  Ref<Hum> creaking;  // of the barrel, while it turns

 private:
  void LoseGun();
};

}  // namespace quill

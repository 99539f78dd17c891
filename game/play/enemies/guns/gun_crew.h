// A beet who serves a gun. He and his gun share one fate: when one of them falls, so does the other.
#pragma once

#include "engine/assets/names.h"
#include "game/play/enemies/marksman.h"
#include "game/play/enemies/troop.h"

namespace quill {

class EnemyGun;
class Hum;

class GunCrew : public Troop {
 public:
  static void Describe(Type<GunCrew>& type);

  void Die(const DamageArgs& hit) override;

 protected:
  void Init() override;
  void EnemyUpdate() override;
  void Interrupt() override;
  void DropWeapons() override {}

  Routine TurnBarrel(double pace = 1);
  void Fire();

  Marksman marksman;
  Ref<EnemyGun> gun;

 private:
  void LoseGun();
  void ReachGun() { SetPose("aim"); }  // called by the clip: he has his hands on it
  void SwitchIdleAnim();               // called by the clip

  TemplateName ballPrefab;
  Ref<Hum> creaking;
};

}  // namespace quill

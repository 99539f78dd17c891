// A gun crew that aims by eye. It cranks the barrel to an angle that hits or, at first, to one that misses.
#pragma once

#include "engine/assets/names.h"
#include "game/base/debug_drawable.h"
#include "game/play/enemies/guns/gun_crew.h"
#include "game/play/enemies/marksman.h"

namespace quill {

class AimingCrew : public GunCrew, public DebugDrawable {
 public:
  static void Describe(Type<AimingCrew>& type);
  void DrawDebug(Pencil& pencil) const override;

 protected:
  void EnemyUpdate() override;
  void Interrupt() override;

  Routine TurnBarrel(double pace = 1);
  void Fire();

 private:
  void ReachGun() { SetPose("aim"); }  // called by the animation when the hands are on the gun
  void SwitchIdleAnim();               // called by each idle animation when it ends
  Marksman::Weapon Barrel() const;

  Marksman marksman;
  TemplateName ballPrefab;
};

}  // namespace quill

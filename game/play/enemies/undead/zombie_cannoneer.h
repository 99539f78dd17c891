// The pickled gunner. He pushes his cannon to its place, cranks it up, lobs a ball and watches where it went.
#pragma once

#include "game/base/sketched.h"
#include "game/play/enemies/guns/gun_crew.h"
#include "game/play/enemies/launch_force.h"

namespace quill {

class ZombieCannoneer final : public GunCrew, public Sketched {
 public:
  static void Describe(Type<ZombieCannoneer>& type);
  void Sketch(Pencil& pencil) const override;

 protected:
  void Init() override;
  void EnemyFixedUpdate() override;
  void Alert() override;
  Routine Attack() override;
  void Interrupt() override;
  void Burn() override;
  void ComeApart() override;

 private:
  bool HasArrived() const;
  void Roll(bool rolls);
  SceneObject& Barrel() const;
  const SceneObject& Muzzle() const;

  // --- Called by the clips
  void Aim();
  void StopAim();
  void PullLever();
  void Shoot();
  void ResetShoot();

  LaunchForce launch;
  double waitAfterShot = 2.5;
  double pushSpeed = 2.5;
  bool isStatic = false;           // he fires from where he stands
  Ref<SceneObject> shootPosition;  // where he stops otherwise
};

}  // namespace quill

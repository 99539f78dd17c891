// The flying cask and its pilot. The first bang, or the loss of its perch, makes it take off; at every stop
// it fires a gun in front and one behind, and either both shots hit or both miss. The first hit takes its
// tail with the gun behind.
#pragma once

#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/fliers/cruise.h"
#include "game/play/enemies/launch_force.h"
#include "game/play/enemies/roles.h"

namespace quill {

class Figure;
class ParticleSystem;

class FlyingMachine final : public EnemyController, public IFLyingEnemy {
 public:
  static void Describe(Type<FlyingMachine>& type);

  void GetPoisoned() override {}
  void JumpInAir() override { WakeUp(); }

 protected:
  void Init() override;
  void OnAlert() override;
  void Hurt(const DamageArgs& hit) override;
  void Burn() override;
  Parts BurningParts() const override;
  void DieOf(const DamageArgs& hit) override;

 private:
  Routine TakeOff();
  void FlyOn();
  Routine Attack();
  Routine Tremble();  // before it fires
  void Shoot(SceneObject& gun, LaunchForce::Landing landing);
  void LoseTail();
  Routine BurnThrough();

  Cruise cruise;
  LaunchForce launch;

  Ref<Figure> figure;
  Ref<ParticleSystem> damagedSmoke;
  bool isFlying = false;
  bool hasBackCannon = true;
  RoutineHandle attack;
};

}  // namespace quill

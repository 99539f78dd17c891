// The flying cask and its pilot. It takes off when it is alerted or loses its balance. At every stop it fires
// a front gun and a rear gun; both shots hit or both miss. The first damage breaks off the rear gun.
#pragma once

#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/fliers/cruise.h"
#include "game/play/enemies/lob_aim.h"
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
  Parts PartsForParticles() const override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  Routine TakeOff();
  void FlyToNextPlace();
  Routine Attack();
  Routine Tremble();  // a warning before it fires
  void Shoot(SceneObject& gun, LobAim::Landing landing);
  void LoseTail();
  Routine TakeDelayedFireDamage();

  Cruise cruise;
  LobAim launch;

  Ref<Figure> figure;
  Ref<ParticleSystem> damagedSmoke;
  bool isFlying = false;
  bool hasBackCannon = true;
  RoutineHandle attack;
};

}  // namespace quill

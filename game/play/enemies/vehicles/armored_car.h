// The armoured car. It drives back and forth, stops, raises its gun and fires, over and over. Only its engine
// can be hurt; that makes it start over.
#pragma once

#include "game/base/sketched.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/launch_force.h"

namespace quill {

class Collider;
class ParticleSystem;

class ArmoredCar final : public EnemyController, public Sketched {
 public:
  static void Describe(Type<ArmoredCar>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void GetPoisoned() override {}
  void OnChildParticleHit(SceneObject&) override {}
  void Sketch(Pencil& pencil) const override;

 protected:
  void Init() override;
  void OnAlert() override;
  bool FightsOn() const override { return true; }
  void Hurt(const DamageArgs& hit) override;
  void DieOf(const DamageArgs& hit) override;

 private:
  Routine Fight();
  double NextStop();  // x
  void Shoot();
  void Lower();  // the gun
  void Halt();
  void Explode();

  double minMoveDistance = 5;
  double moveDistanceForward = 20, moveDistanceBack = 20;  // from where it stands at first
  double moveDelay = 2, shootDelay = 1.4;                  // seconds before a move, and before the shot
  LaunchForce launch;

  Ref<SceneObject> gun, cannon, muzzle, exhaust;
  Ref<Collider> engine;
  Ref<ParticleSystem> exhaustSmoke, engineDamageFX_1, engineDamageFX_2, explosionFX, shootFX;

  RoutineHandle fight;
  double start = 0;         // x
  bool moveForward = true;  // next time
};

}  // namespace quill

// The armored car. Again and again it drives, stops, raises its gun and fires. Only hits on its engine do
// damage. Each of them makes the car start its attack over.
#pragma once

#include "game/base/debug_drawable.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/lob_aim.h"

namespace quill {

class Collider;
class ParticleSystem;

class ArmoredCar final : public EnemyController, public DebugDrawable {
 public:
  static void Describe(Type<ArmoredCar>& type);

  HitResult DamageEnemy(const DamageArgs& hit) override;
  void GetPoisoned() override {}
  void OnChildParticleHit(SceneObject&) override {}
  void DrawDebug(Pencil& pencil) const override;

 protected:
  void Init() override;
  void OnAlert() override;
  bool StaysAlert() const override { return true; }
  void Hurt(const DamageArgs& hit) override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  Routine Fight();
  double ChooseNextStop();  // x coordinate
  void Shoot();
  void Lower();  // lowers the gun
  void Halt();
  void Explode();

  double minMoveDistance = 5;
  double moveDistanceForward = 20, moveDistanceBack = 20;  // largest distances from its first position
  double moveDelay = 2, shootDelay = 1.4;                  // seconds before it drives, and before it shoots
  LobAim launch;

  Ref<SceneObject> gun, cannon, muzzle, exhaust;
  Ref<Collider> engine;
  Ref<ParticleSystem> exhaustSmoke, engineDamageFX_1, engineDamageFX_2, explosionFX, shootFX;

  RoutineHandle fight;
  double start = 0;         // x coordinate
  bool moveForward = true;  // direction of the next drive
};

}  // namespace quill

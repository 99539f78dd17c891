// The siege tower: a kitchen dresser under steam, with a mallet for the postman and a crew on its floors.
// Only its cooker can be hurt. The wood around it comes off piece by piece, and takes along what it carried.
#pragma once

#include "engine/object/type.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/roles.h"

namespace quill {

class Body;
class BoxCollider;
class Collider;
class ParticleSystem;
class Soldier;
class SpriteRenderer;

class SiegeTower final : public EnemyController, public IGroundEnemy {
 public:
  static void Describe(Type<SiegeTower>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void GetPoisoned() override {}
  void OnChildParticleHit(SceneObject&) override {}

  // --- The mallet
  void AttackPlayer() override;
  void ThrowWeapon() override {}
  void DestroyObstacle() override;
  bool CanKillPlayer() const;  // it comes down on him
  void StopHammer();           // something holds it up

 protected:
  void Init() override;
  void EnemyUpdate() override;
  void OnAlert() override;
  void Celebrate() override;
  void Hurt(const DamageArgs& hit) override;
  void DieOf(const DamageArgs& hit) override;

 private:
  void Roll(double pace);  // 1 is its full speed
  void RaiseHammer();
  Routine HoldHammer();

  // --- Its wooden parts, by their place in the template
  bool Holds(int part) const;
  void Drop(int part);
  void CheckDestroyables();
  void LoseProtection();

  Routine Explosion();

  // --- Called by the clips
  void GetSmoke();
  void StartMoving() { Roll(1); }
  void Stop() { Roll(0); }
  void ShakeCamera();

  double speed = 1.2;                         // units a second
  std::vector<Ref<SpriteRenderer>> triggers;  // show whoever lays out a level what the mallet will clear

  std::vector<Ref<SceneObject>> destroyables;
  Ref<Soldier> cannoneer, archerTop, archerBottom;
  Ref<SceneObject> machine, wheels, shadow;
  Ref<Collider> midCol, bottomCol;  // floors
  Ref<BoxCollider> cooker;
  Ref<ParticleSystem> idleSmoke, reactSmoke, engineDeath, engineDamaged, hammerDebris;
  bool isHammerUp = true;
  RoutineHandle heldHammer;
};

}  // namespace quill

// The siege tower: a kitchen dresser driven by steam, with a mallet for the postman and soldiers on its
// floors. Only its cooker can be damaged. Wooden parts break off, and those that they supported fall.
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

  HitResult DamageEnemy(const DamageArgs& hit) override;
  void GetPoisoned() override {}
  void OnChildParticleHit(SceneObject&) override {}

  // --- The mallet
  void AttackPlayer() override;
  void ThrowWeapon() override {}
  void DestroyObstacle() override;
  bool CanKillPlayer() const;  // the mallet is coming down on the postman
  void StopHammer();           // called when something blocks the mallet

 protected:
  void Init() override;
  void EnemyUpdate() override;
  void OnAlert() override;
  void Celebrate() override;
  void Hurt(const DamageArgs& hit) override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  enum class HammerState { Raised, Lowered, ClearedObstacle };

  void Roll(double pace);  // 1 is full speed
  void RaiseHammer();
  Routine RecoverFromHammerBlow();

  // --- Wooden parts, by their index in the template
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

  double speed = 1.2;                         // units per second
  std::vector<Ref<SpriteRenderer>> triggers;  // mark what the mallet will destroy; hidden during play

  std::vector<Ref<SceneObject>> destroyables;
  Ref<Soldier> cannoneer, archerTop, archerBottom;
  Ref<SceneObject> machine, wheels, shadow;
  Ref<Collider> midCol, bottomCol;  // colliders of two floors
  Ref<BoxCollider> cooker;
  Ref<ParticleSystem> idleSmoke, reactSmoke, engineDeath, engineDamaged, hammerDebris;
  HammerState hammerState = HammerState::Raised;  // what the mallet did last
  RoutineHandle recoveryFromHammerBlow;
};

}  // namespace quill

// Three cooks in a tree costume with a stove inside. It walks back and forth, and after each walk it throws
// fire from the ladle, the pan, the oven or the stovepipe. Only hits on the trunk do damage.
#pragma once

#include <vector>

#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/lob_aim.h"

namespace quill {

class Collider;
class ParticleSystem;
class SpriteRenderer;

class HauntedTree final : public EnemyController {
 public:
  static void Describe(Type<HauntedTree>& type);

  HitResult Damage(const DamageArgs& hit) override;
  HitResult DamageEnemy(const DamageArgs& hit) override;
  void GetPoisoned() override {}
  void OnChildCollision(const Contact& contact) override;

 protected:
  void Init() override;
  void EnemyFixedUpdate() override;
  void OnAlert() override;
  void Celebrate() override;
  void Hurt(const DamageArgs& hit) override;
  Parts Bones() override { return {bones}; }
  void PlayDeath(const DamageArgs& hit) override;

 private:
  void GetMovePosition();  // chooses where to go and starts walking
  void Walk();
  void TakeAim();
  void CancelNextAction();
  double OffsetToDestination() const;  // along x; negative toward the postman

  // --- Called by the clips
  void Shoot();
  void DamageTrunkStart();
  void DamageTrunkStop();
  void StepSoundFWD();
  void StepSoundBWD();

  double moveDelay = 1;                                    // seconds between a shot and the next walk
  double moveDistanceForward = 20, moveDistanceBack = 20;  // largest distances from its first position
  LobAim launch;
  Parts projSpawnPositions;                     // muzzles: left, right, mouth and top
  std::vector<double> sizeOfShootingParabolas;  // one for each muzzle
  Ref<Collider> trunk;
  Ref<ParticleSystem> trunkFX, trunkDamageFX, damageExplosion;
  Ref<SpriteRenderer> inside;
  Ref<SceneObject> insideCopy, bones;

  double frontXLimit = 0, backXLimit = 0;
  double moveXPosition = 0;
  bool moveForward = false;  // direction of the next walk
  int mouth = 0;             // index of the muzzle for the next shot
};

}  // namespace quill

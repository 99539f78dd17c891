// The swordsman. Awake, he runs at the player and strikes; where there is no way on, he throws spears, and
// the first ones miss. Some only cower in their place.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "game/play/enemies/troop.h"

namespace quill {

class AudioSource;
class Projectile;
struct Weapon;

NAMED_ENUM(SwordsmanIdle, Looking, Stretching, Flailing, Yawing, Standing, Talking)
NAMED_ENUM(SwordsmanGoal, Free, InPosition, RunToPosition)

class GretchinSwordsman : public Troop, public IGroundEnemy {
 public:
  static void Describe(Type<GretchinSwordsman>& type);
  GretchinSwordsman()
      : Troop({.idle = 0, .alerts = 11, .victories = 8, .falling = 7, .looseFooting = 19, .jump = 20}) {}

  void AttackPlayer() override;
  void ThrowWeapon() override;

 protected:
  void Init() override;
  void EnemyUpdate() override;
  void EnemyFixedUpdate() override;
  void OnAlert() override;
  void DropWeapons() override;

 private:
  void SetIdleType();
  bool IsRunning() const;
  bool HasArrived() const;
  void Cower();
  void Halt();
  void SetLayer(int layer);  // of all of him, his stand included

  // The player's shots, while they are in the air.
  void ListenProjectile(Weapon* weapon, Projectile* projectile);
  void ProjectileEnded();
  void ScaredSound();

  // --- Called by the clips
  void Alerted();
  void Talking();
  void DamagePlayer();
  void RepeatAttack();
  void HideSword();
  void ThrowSpear();
  void Throw();
  void SpawnWeapon();
  void ShowWeapon();

  SwordsmanIdle idleType = SwordsmanIdle::Standing;
  SwordsmanGoal levelState = SwordsmanGoal::Free;
  Ref<SceneObject> obstacle;  // where a RunToPosition stops
  bool disableScaredAnimation = false;
  double speed = 7;
  double minMissForce = 80, maxMissForce = 80;
  double minForce = 80, maxForce = 120;
  TemplateName spearPrefab;
  std::vector<SpriteName> swordVariants;  // he owns one of them
  Ref<SceneObject> triggers;              // what he feels ahead of him

  Ref<SceneObject> sword, spear;  // the spear on his back
  Ref<AudioSource> talkingSound;
  bool isTalking = false;
  bool isThrower = false;
  double runDelay = 0;  // seconds until he starts
};

}  // namespace quill

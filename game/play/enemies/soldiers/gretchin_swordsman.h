// The swordsman. Awake, he runs at the player and strikes; where there is no way on, he throws spears, and
// the first ones miss. Some only cower in their place, others push a ram.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "game/play/enemies/marksman.h"
#include "game/play/enemies/soldier.h"

namespace quill {

class AudioSource;
class Hum;
class Projectile;
struct Weapon;

NAMED_ENUM(SwordsmanGoal, Free, InPosition, RunToPosition)

class GretchinSwordsman : public Soldier, public IGroundEnemy, public IRamPusher {
 public:
  static void Describe(Type<GretchinSwordsman>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void AttackPlayer() override;
  void ThrowWeapon() override;
  void SetProtection(bool value) override { hasProtection = value; }
  void AbandonRam(bool throwWeapon) override;

 protected:
  void Init() override;
  void EnemyUpdate() override;
  void EnemyFixedUpdate() override;
  void OnAlert() override;
  Routine Attack() override;
  void Celebrate() override;
  void PoisonDamage() override;
  void DropWeapons() override;

 private:
  Routine Run();
  bool HasArrived() const;
  void Cower();

  // The player's shots, while they are in the air.
  void ListenProjectile(Weapon* weapon, Projectile* projectile);
  void ProjectileEnded();
  void ScaredSound();

  // --- Called by the clips
  void Talking();
  void PushRam();
  void DamagePlayer();
  void RepeatAttack();
  void HideSword();
  void ThrowSpear();
  void Throw();
  void SpawnWeapon();
  void ShowWeapon();

  SwordsmanGoal levelState = SwordsmanGoal::Free;
  Ref<SceneObject> obstacle;  // where a RunToPosition stops
  bool disableScaredAnimation = false;
  double speed = 7;
  ThrowForce throwForce;
  TemplateName spearPrefab;
  std::vector<SpriteName> swordVariants;  // he owns one of them
  Ref<SceneObject> triggers;              // what he feels ahead of him

  Ref<SceneObject> sword, spear;  // the spear on his back
  IRam* ram = nullptr;            // that he pushes
  Ref<AudioSource> talkingSound;
  Ref<Hum> rattling;  // of one who is all bones
  bool isThrower = false;
};

}  // namespace quill

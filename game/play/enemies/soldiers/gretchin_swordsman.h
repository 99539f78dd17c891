// The swordsman. It runs to the postman and strikes. If the way is blocked, it throws spears instead, and the
// first ones miss. Some swordsmen stay in place and cower, others push a ram.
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

  HitResult DamageEnemy(const DamageArgs& hit) override;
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
  bool HasReachedPosition() const;
  void Cower();

  // Called when the player has fired a shot, and when that shot has ended.
  void ListenProjectile(Weapon* weapon, Projectile* projectile);
  void OnPlayerShotEnded();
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
  Ref<SceneObject> obstacle;  // where `RunToPosition` stops
  bool disableScaredAnimation = false;
  double speed = 7;
  ThrowAim throwForce;  // direction and force with which the spears are thrown
  TemplateName spearPrefab;
  std::vector<SpriteName> swordVariants;  // one is chosen at random
  Ref<SceneObject> triggers;              // sensors in front of it

  Ref<SceneObject> sword, spear;  // `spear` is the one on its back
  IRam* ram = nullptr;            // the ram that it pushes, or null
  Ref<AudioSource> talkingSound;
  Ref<Hum> rattling;  // only skeletons rattle; otherwise null
  bool isThrower = false;
};

}  // namespace quill

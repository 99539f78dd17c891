// The skeleton in the stockpot. It stays in the pot and spits volleys of one, two and three hot balls in
// turn. Only the crystal between its ribs can be damaged. A hit in its open mouth cancels the attack.
#pragma once

#include <vector>

#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/lob_aim.h"

namespace quill {

class Collider;
class ParticleSystem;
class SpriteRenderer;
struct Sprite;

class GiantSkeleton final : public EnemyController {
 public:
  static void Describe(Type<GiantSkeleton>& type);

  HitResult DamageEnemy(const DamageArgs& hit) override;
  void GetPoisoned() override {}
  void OnChildCollision(const Contact& contact) override;

 protected:
  void Init() override;
  void OnAlert() override;
  bool StaysAlert() const override { return true; }
  void Hurt(const DamageArgs& hit) override;
  void Burn() override {}  // immune to fire
  void PlayDeath(const DamageArgs& hit) override;

 private:
  void Attack();
  void Rest();  // waits for the next attack
  void Interrupt();
  void ShowCrystals(int wear);  // 0: whole, 1: worn, 2: broken

  // --- Called by the clips
  void SetMouthOpen() { isMouthClosed = false; }
  void SetMouthClosed() { isMouthClosed = true; }
  void AllowDamage() { canReceiveDamage = true; }
  void ResetToIdle() { SetPose("idle"); }
  void Shoot();

  double shootDelay = 4;        // seconds between attacks
  int damagePerCrystalHit = 1;  // damage factor for hits on the crystal
  LobAim launch;
  std::vector<const Sprite*> sprites;  // three states of the crystal, then three of the spark
  Ref<SceneObject> muzzle;
  Ref<SpriteRenderer> crystal, spark;
  Ref<Collider> core, mouth;
  Ref<ParticleSystem> shootFX, shootingFX, crystalShine, crystalHit;

  int maxHealthPoints = 0;
  bool isMouthClosed = true;
  bool canReceiveDamage = false;  // false until the skeleton has risen
};

}  // namespace quill

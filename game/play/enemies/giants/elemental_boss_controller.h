// A huge pot on the boil, which looks like a mountain while it sleeps. Awake, it stays in place, lobs its
// boiling contents at the postman, and boils over when it is hurt. Hits in its crater do double damage.
#pragma once

#include "game/play/enemies/limbed_enemy.h"
#include "game/play/enemies/lob_aim.h"

namespace quill {

class Collider;
class ParticleSystem;

class ElementalBossController final : public LimbedEnemy {
 public:
  static void Describe(Type<ElementalBossController>& type);

  HitResult Damage(const DamageArgs& hit) override;
  HitResult DamageEnemy(const DamageArgs& hit) override;

 protected:
  void Init() override;
  void OnAlert() override;
  void Celebrate() override;
  void Hurt(const DamageArgs& hit) override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  void TakeAim() { SetPose("shoot"); }
  void ShootAfter(double seconds);

  // --- Called by the clips
  void CanReceiveDamage() { canReceiveDamage = true; }
  void ResetAnimState() { SetPose("idle"); }
  void Shoot();
  void DamageVolcanoStart();
  void DamageVolcanoStop();

  bool isSleeping = false;
  double shootDelay = 4;  // seconds between shots
  LobAim launch;
  Ref<SceneObject> muzzle;
  Ref<Collider> volcano;
  Ref<ParticleSystem> shootFX, volcanoSmoke, volcanoDamage;

  bool canReceiveDamage = false;  // false until the boss has woken up
};

}  // namespace quill

// A gunner that flies with an egg beater. It takes off when it is alerted or loses its balance. In the
// air, it raises or lowers its gun until the gun points above the postman, fires and flies on.
#pragma once

#include "game/play/enemies/fliers/cruise.h"
#include "game/play/enemies/limbed_enemy.h"
#include "game/play/enemies/lob_aim.h"
#include "game/play/enemies/roles.h"

namespace quill {

class ParticleSystem;

class FlyingGunner final : public LimbedEnemy, public IFLyingEnemy {
 public:
  static void Describe(Type<FlyingGunner>& type);

  bool IgnoresFriendlyFire() const override { return isFlying; }
  void OnChildCollision(const Contact& contact) override;
  void JumpInAir() override;

 protected:
  void Init() override;
  void EnemyFixedUpdate() override;
  void OnAlert() override;
  void Celebrate() override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  // --- Called by the clips
  void PropellerPop();
  void GetOffGround();
  void CheckShield() {}  // the clip calls it, but this gunner has no shield

  Routine RiseToMiddle();
  void FlyToNextPlace();
  void PrepareToShoot();
  Routine Attack();
  bool IsGunAimedAbovePlayer() const;
  void Shoot();
  void DropWeapons();

  Cruise cruise;
  LobAim launch;
  double speedOfAiming = 0.4;  // share of the whole range per second
  double timeBeforeShoot = 0.4;

  Ref<SceneObject> muzzle;
  Ref<ParticleSystem> propellerPop;
  bool isFlying = false;
  RoutineHandle attack;
};

}  // namespace quill

// The flying bread bin. At every stop it opens its hatch, slides out a gun and fires. It can be damaged at
// its engine, and through the hatch while that is open. Any damage cancels the attack.
#pragma once

#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/fliers/cruise.h"
#include "game/play/enemies/lob_aim.h"

namespace quill {

class Collider;
class ParticleSystem;

class CopterBoss final : public EnemyController {
 public:
  static void Describe(Type<CopterBoss>& type);

  HitResult DamageEnemy(const DamageArgs& hit) override;
  void GetPoisoned() override {}
  void OnChildParticleHit(SceneObject&) override {}

 protected:
  void Init() override;
  void OnAlert() override;
  void Hurt(const DamageArgs& hit) override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  void FlyToNextPlace();
  Routine Attack();
  Routine EndAttack(double beforeClosing);
  void SlideGunTo(double x);
  void Shoot();

  bool IsHatchOpen() const;
  int DamageFrom(const DamageArgs& hit) const;

  int damagePerEngineHit = 1;
  // Seconds between the steps of an attack.
  double beforeOpen = 0.2, beforeGunShow = 0.8, afterGunShow = 1;
  double beforeGunHide = 1.4, beforeClose = 1, beforeFlyAway = 0.4;
  Cruise cruise;
  LobAim launch;

  Ref<SceneObject> figure, gun, muzzle;
  Ref<Collider> engine, mouth;  // `mouth` is the inside of the hatch
  Ref<ParticleSystem> shootFX, exhaustSmoke;
  std::vector<Ref<ParticleSystem>> damageEffects;

  RoutineHandle attack;
};

}  // namespace quill

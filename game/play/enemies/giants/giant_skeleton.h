// The bones of the stock pot. They never leave it, and spit one, two, three hot balls in turn. Only the
// crystal in the ribs can be hurt; whoever hits the open mouth makes them swallow what they were about to
// spit.
#pragma once

#include <vector>

#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/launch_force.h"

namespace quill {

class Collider;
class ParticleSystem;
class SpriteRenderer;
struct Sprite;

class GiantSkeleton final : public EnemyController {
 public:
  static void Describe(Type<GiantSkeleton>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void GetPoisoned() override {}
  void OnChildCollision(const Contact& contact) override;

 protected:
  void Init() override;
  void OnAlert() override;
  bool FightsOn() const override { return true; }
  void Hurt(const DamageArgs& hit) override;
  void Burn() override {}  // it has stood over a fire all its life
  void DieOf(const DamageArgs& hit) override;

 private:
  void Attack();
  void Rest();  // until the next attack
  void Interrupt();
  void ShowCrystals(int wear);  // 0 to 2

  // --- Called by the clips
  void SetMouthOpen() { isMouthClosed = false; }
  void SetMouthClosed() { isMouthClosed = true; }
  void AllowDamage() { canReceiveDamage = true; }
  void ResetToIdle() { SetPose("idle"); }
  void Shoot();

  double shootDelay = 4;        // seconds between two attacks
  int damagePerCrystalHit = 1;  // times as much as anywhere else
  LaunchForce launch;
  std::vector<const Sprite*> sprites;  // three looks of the crystal, then three of the spark
  Ref<SceneObject> muzzle;
  Ref<SpriteRenderer> crystal, spark;
  Ref<Collider> core, mouth;
  Ref<ParticleSystem> shootFX, shootingFX, crystalShine, crystalHit;

  int maxHealthPoints = 0;
  bool isMouthClosed = true;
  bool canReceiveDamage = false;  // not before it has risen
};

}  // namespace quill

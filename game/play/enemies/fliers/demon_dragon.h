// The chilli dragon. It flies in from the right and breathes one, two, three balls of fire in turn. A hit on
// the crystal in its chest counts more than any other.
#pragma once

#include <vector>

#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/launch_force.h"

namespace quill {

class Collider;
class ParticleSystem;
class SpriteRenderer;
struct Sprite;

class DemonDragon final : public EnemyController {
 public:
  static void Describe(Type<DemonDragon>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;

 protected:
  void Init() override;
  void OnAlert() override;
  bool FightsOn() const override { return true; }
  void Hurt(const DamageArgs& hit) override;
  void DieOf(const DamageArgs& hit) override;

 private:
  void Attack();
  void ShowCrystal();

  // --- Called by the clips
  void Shoot();
  void SetMouthOpen() {}
  void SetMouthClosed() {}

  double shootDelay = 3.5;  // seconds between two attacks
  int damagePerCrystalHit = 1;
  LaunchForce launch;
  std::vector<const Sprite*> sprites;  // of the crystal, more and more cracked
  Ref<SpriteRenderer> crystal;
  Ref<Collider> core;
  Ref<SceneObject> muzzle;
  Ref<ParticleSystem> shootFX, crystalShine, crystalHit;

  int maxHealthPoints = 0;
};

}  // namespace quill

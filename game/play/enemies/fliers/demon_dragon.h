// The chili dragon. It flies in from the right and fires volleys of one, two and three fireballs in turn.
// Hits on the crystal in its chest do more damage.
#pragma once

#include <vector>

#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/lob_aim.h"

namespace quill {

class Collider;
class ParticleSystem;
class SpriteRenderer;
struct Sprite;

class DemonDragon final : public EnemyController {
 public:
  static void Describe(Type<DemonDragon>& type);

  HitResult DamageEnemy(const DamageArgs& hit) override;

 protected:
  void Init() override;
  void OnAlert() override;
  bool StaysAlert() const override { return true; }
  void Hurt(const DamageArgs& hit) override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  void Attack();
  void ShowCrystal();

  // --- Called by the clips
  void Shoot();
  void SetMouthOpen() {}
  void SetMouthClosed() {}

  double shootDelay = 3.5;  // seconds between attacks
  int damagePerCrystalHit = 1;
  LobAim launch;
  std::vector<const Sprite*> sprites;  // of the crystal, from whole to badly cracked
  Ref<SpriteRenderer> crystal;
  Ref<Collider> core;
  Ref<SceneObject> muzzle;
  Ref<ParticleSystem> shootFX, crystalShine, crystalHit;

  int maxHealthPoints = 0;
};

}  // namespace quill

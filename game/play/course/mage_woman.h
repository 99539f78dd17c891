// The mage woman, whom the beets keep fresh: she stands in ice on a stick, and a cannon blows frost on it.
#pragma once

#include <vector>

#include "engine/object/type.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/hits/damage_args.h"
#include "game/play/level/enemy.h"

namespace quill {

class Speech;

class MageWoman final : public Component {
 public:
  static void Describe(Type<MageWoman>& type);
  void OnStart() override;

  void Free();

 private:
  // --- Called by the clip of her way home
  void Kiss();
  void ThankYou();
  void Teleport();
  void TeleportFinish() { Object().Destroy(); }

  Ref<Speech> speech;
};

// Cracks with each hit, and is whole again a moment later as long as the cannon runs. Its stage is not
// cleared before it is broken.
class FrostCage final : public Enemy, public IDamageable {
 public:
  static void Describe(Type<FrostCage>& type);
  HitAnswer Damage(const DamageArgs& hit) override;

 private:
  void ShowCracks(int number);
  void ShowHealth() { ShowCracks(static_cast<int>(cageSprites.size()) - cageHealth); }
  void DestroyCage();

  int cageHealth = 3;
  std::vector<Ref<SpriteRenderer>> cageSprites;  // from whole to broken
  Ref<SceneObject> pieces;
  Ref<MageWoman> woman;
  double nextHit = 0;  // game time
};

class FrostCannon final : public Component, public IDamageable {
 public:
  static void Describe(Type<FrostCannon>& type);
  void OnStart() override;
  HitAnswer Damage(const DamageArgs& hit) override;

 private:
  int cannonHealth = 1;
  Ref<ParticleSystem> frost;
};

}  // namespace quill

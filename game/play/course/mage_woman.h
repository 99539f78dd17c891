// The mage woman, whom the beets hold captive: she is frozen in a block of ice, and a cannon keeps it cold.
#pragma once

#include <vector>

#include "engine/object/type.h"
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
  // --- Called by her animation clips
  void Kiss();
  void ThankYou();
  void Teleport();
  void TeleportFinish() { Object().Destroy(); }

  Ref<Speech> speech;
};

// The block of ice around the woman. As long as the `FrostCannon` works, cracks from a hit heal after a
// moment. The ice counts as an enemy, so the stage isn't cleared before the ice breaks.
class FrostCage final : public Enemy, public IDamageable {
 public:
  static void Describe(Type<FrostCage>& type);
  HitResult Damage(const DamageArgs& hit) override;

 private:
  void ShowCracks(int number);
  void ShowHealth() { ShowCracks(static_cast<int>(cageSprites.size()) - cageHealth); }
  void DestroyCage();

  int cageHealth = 3;
  std::vector<Ref<SpriteRenderer>> cageSprites;  // from intact to broken
  Ref<SceneObject> pieces;
  Ref<MageWoman> woman;
  double vulnerableFrom = 0;  // game time before which hits are ignored
};

class FrostCannon final : public Component, public IDamageable {
 public:
  static void Describe(Type<FrostCannon>& type);
  void OnStart() override;
  HitResult Damage(const DamageArgs& hit) override;

 private:
  int cannonHealth = 1;
};

}  // namespace quill

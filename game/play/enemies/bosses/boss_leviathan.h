// The sea serpent. Hits on the crystal in its throat do double damage. The crystal also shows how much
// health the serpent has left.
#pragma once

#include "game/play/enemies/bosses/ranged_boss.h"

namespace quill {

class AudioSource;

class BossLeviathan final : public RangedBoss {
 public:
  static void Describe(Type<BossLeviathan>& type);

  HitResult DamageEnemy(const DamageArgs& hit) override;

 protected:
  void Init() override;
  Routine BossLogic() override;
  void Hurt(const DamageArgs& hit) override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  bool IsAtCrystal(const DamageArgs& hit) const;
  void ShowHealth() const;
  void AttackSound();  // called by the clip

  Ref<SceneObject> crystal;
  std::vector<Ref<SceneObject>> hpStates;  // pictures of the crystal, from dead to full health
  Ref<AudioSource> attackSound;
  int maxHealth = 0;
};

}  // namespace quill

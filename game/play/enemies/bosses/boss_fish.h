// The flying fish. He leaps up from below and stays; his lamp blinks before he spits.
#pragma once

#include "game/play/enemies/bosses/ranged_boss.h"

namespace quill {

class BossFish final : public RangedBoss {
 public:
  static void Describe(Type<BossFish>& type);

 protected:
  void Init() override;
  Routine BossLogic() override;
  void Hurt(const DamageArgs& hit) override;

 private:
  Routine Blink();

  // --- Called by the clips
  void Arrive() { SetSolid(true); }
  void ShotSound() { PlaySound(AudioType::FlyingFishShoot); }

  Ref<SceneObject> attackIndicator;
  TemplateName damageTakenVfx;
};

}  // namespace quill

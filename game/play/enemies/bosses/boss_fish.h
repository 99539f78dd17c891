// The flying fish. He leaps up from below and stays; his lamp blinks before he spits.
#pragma once

#include "game/play/enemies/bosses/ranged_boss.h"

namespace quill {

class BossFish final : public RangedBoss {
 public:
  static void Describe(Type<BossFish>& type);

 protected:
  Routine BossLogic() override;
  void Hurt(const DamageArgs& hit) override;
  void Collapse() override;

 private:
  Routine Blink();
  void ShotSound() { PlaySound("FlyingFishShoot"_sound); }  // called by the clip

  Ref<SceneObject> attackIndicator;
  TemplateName damageTakenVfx;
};

}  // namespace quill

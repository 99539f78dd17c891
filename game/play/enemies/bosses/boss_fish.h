// The flying fish. It leaps up from below and stays in the air. Its lamp blinks before each shot.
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

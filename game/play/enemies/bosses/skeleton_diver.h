// The diver's skeleton. It throws its anchor, then pulls up the next one.
#pragma once

#include "game/play/enemies/bosses/ranged_boss.h"

namespace quill {

class SkeletonDiver final : public RangedBoss {
 public:
  static void Describe(Type<SkeletonDiver>& type);

 protected:
  Routine BossLogic() override;
  void Hurt(const DamageArgs& hit) override;
  void Collapse() override { FallApart(); }

 private:
  // Called by its clips.
  void StepSound() { PlaySound("PirateSkeletonWalk"_sound); }
  void ReloadSound() { PlaySound("PirateSkeletonGetAnchor"_sound); }

  Ref<SceneObject> stayPosition;
  double walkSpeed = 2;  // units per second
};

}  // namespace quill

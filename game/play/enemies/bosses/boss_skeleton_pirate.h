// The captain's skeleton. He never hurries: step by step he comes up to the player, and then he strikes.
#pragma once

#include "engine/assets/names.h"
#include "game/play/enemies/bosses/boss_base.h"

namespace quill {

class BossSkeletonPirate final : public BossBase {
 public:
  static void Describe(Type<BossSkeletonPirate>& type);

 protected:
  Routine BossLogic() override;
  void Collapse() override;

 private:
  bool ReachesPlayer() const;

  // Called by his clips.
  void StepSound() { PlaySound("PirateSkeletonWalk"_sound); }
  void DamagePlayer();

  double walkSpeed = 2;  // units a second
  TemplateName deathVfx;
};

}  // namespace quill

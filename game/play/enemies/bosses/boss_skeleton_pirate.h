// The captain's skeleton. It walks slowly up to the postman and then strikes him.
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

  // Called by its clips.
  void StepSound() { PlaySound("PirateSkeletonWalk"_sound); }
  void DamagePlayer();

  double walkSpeed = 2;  // units per second
  TemplateName deathVfx;
};

}  // namespace quill

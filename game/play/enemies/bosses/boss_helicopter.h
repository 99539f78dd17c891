// The small helicopter. It fires the rockets under its belly one by one, then needs a while to load new ones.
#pragma once

#include "game/play/enemies/bosses/ranged_boss.h"

namespace quill {

class BossHelicopter final : public RangedBoss {
 public:
  static void Describe(Type<BossHelicopter>& type);

  void GetPoisoned() override {}

 protected:
  Routine BossLogic() override;
  void Hurt(const DamageArgs& hit) override;

 private:
  Routine FireSalvo();

  std::vector<Ref<SceneObject>> rockets;  // the visible rockets, in firing order
  double rocketInterval = 0.5;            // seconds between rockets
  int hits = 0;
};

}  // namespace quill

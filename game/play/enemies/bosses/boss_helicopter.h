// The small helicopter. It fires the rockets under its belly one after the other, and takes a while to hang
// up new ones.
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
  Routine Salvo();

  std::vector<Ref<SceneObject>> rockets;  // as they hang there, in the order in which they leave
  double burstRate = 0.5;                 // seconds between two of them
  int hits = 0;
};

}  // namespace quill

// Falls nose first and eats its way down: through structures bite by bite, through the ground slowly. What it
// eats takes from its strength; without any left, or where the view ends, it bursts.
#pragma once

#include "game/play/shots/rockets/digging_rocket_controller.h"

namespace quill {

class Animator;

class BunkerBomb final : public DiggingRocketController {
 public:
  static void Describe(Type<BunkerBomb>& type);

  int woodDurability = 33, stoneDurability = 66, metalDurability = 100;  // that a bite costs

  void OnFrame() override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  int CostOf(const SceneObject& structure) const;  // 0: it is none
  void Bite(const Collider& structure) const;

  Ref<SceneObject> whistle;  // until it bites
};

}  // namespace quill

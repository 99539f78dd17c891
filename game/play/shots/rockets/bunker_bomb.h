// Falls nose first and drills down through structures and ground. Each hole uses up some of its durability;
// when that is gone, or at the view's lower edge, it explodes.
#pragma once

#include "game/play/shots/rockets/digging_rocket_controller.h"

namespace quill {

class Animator;

class BunkerBomb final : public DiggingRocketController {
 public:
  static void Describe(Type<BunkerBomb>& type);

  // How much of the bomb's durability a hole in each material uses up.
  int woodDurability = 33, stoneDurability = 66, metalDurability = 100;

  void OnFrame() override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  int DurabilityCostOf(const SceneObject& structure) const;  // 0: not a structure
  void Bite(const Collider& structure) const;

  Ref<SceneObject> whistle;  // sound until the first hole
};

}  // namespace quill

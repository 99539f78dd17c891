// The damage of an explosion: hits every target within its circle once.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class KillerRadius final : public Component {
 public:
  // Call before activating the object. The circle's center becomes the hit's origin.
  void Setup(double radius, const DamageArgs& hit);

  void OnEnable() override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  DamageArgs hit;
  std::vector<const IDamageable*> struck;
};

}  // namespace quill

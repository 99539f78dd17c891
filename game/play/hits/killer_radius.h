// The harm of an explosion: for a moment, a circle that strikes everybody in it once.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class KillerRadius final : public Component {
 public:
  // Before it is switched on. The hit comes from the circle's middle.
  void Setup(double radius, const DamageArgs& hit);

  void OnEnable() override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  DamageArgs hit;
  std::vector<const IDamageable*> struck;
};

}  // namespace quill

// Active for a moment: removes loose metal and opens chests within a small area.
#pragma once

#include "engine/object/component.h"

namespace quill {

class ImpactDestroyer final : public Component {
 public:
  void OnEnable() override;
  void OnTrigger(const Trigger& touch) override;

 private:
  void SwitchOff();
};

}  // namespace quill

// For a moment, a small area that takes away loose metal and opens chests.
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

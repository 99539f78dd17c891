// A trigger at either edge of a stage. Enemies that enter it die and shots end; other bodies are deactivated,
// and destroyed after the next stage change.
#pragma once

#include "engine/object/component.h"

namespace quill {

class MaterialDestroyer final : public Component {
 public:
  void OnTrigger(const Trigger& trigger) override;
};

}  // namespace quill

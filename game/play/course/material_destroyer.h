// A level's edge: whatever gets into it has left the game, and waits out of sight for the next stage. Enemies
// die there, and shots are over.
#pragma once

#include "engine/object/component.h"

namespace quill {

class MaterialDestroyer final : public Component {
 public:
  void OnTrigger(const Trigger& trigger) override;
};

}  // namespace quill

// A loose fragment that will crumble. Can't carry anything: when a part of the level lands on it, it crumbles
// soon after, together with the rubble below it.
#pragma once

#include "engine/object/component.h"

namespace quill {

class Rubble final : public Component {
 public:
  void OnContact(const Contact& contact) override;

 private:
  void DissolveWithRubbleBelow();

  bool hasDissolved = false;
};

}  // namespace quill

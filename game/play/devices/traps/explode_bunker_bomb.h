// A cellar: a bunker bomb that has dug its way in bursts there, among those who hide, instead of digging on.
#pragma once

#include "engine/object/component.h"

namespace quill {

class ExplodeBunkerBomb final : public Component {
 public:
  void OnTrigger(const Trigger& trigger) override;
};

}  // namespace quill

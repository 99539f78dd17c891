// The trigger in an underground room: a bunker bomb that digs into it explodes there instead of digging on.
#pragma once

#include "engine/object/component.h"

namespace quill {

class ExplodeBunkerBomb final : public Component {
 public:
  void OnTrigger(const Trigger& trigger) override;
};

}  // namespace quill

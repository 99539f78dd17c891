// The part of an explosion that breaks structures. It acts on what it touches in its first step and is gone.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class DestructionRadius final : public Component {
 public:
  void Setup(const Destruction& destruction);  // before it is switched on

  void OnEnable() override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  Destruction destruction;
};

}  // namespace quill

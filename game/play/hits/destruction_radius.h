// The part of an explosion that breaks structures. Hits the first object that it touches, then destroys
// itself.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class DestructionRadius final : public Component {
 public:
  void Setup(const Destruction& destruction);  // call before activating the object

  void OnEnable() override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  Destruction destruction;
};

}  // namespace quill

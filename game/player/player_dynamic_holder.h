// Carries the player from stage to stage.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "game/core/singleton.h"

namespace quill {

class PlayerDynamicHolder : public Component, public FoundInScene<PlayerDynamicHolder> {
 public:
  static inline Event<> stageChanged;  // the player has moved on
};

}  // namespace quill

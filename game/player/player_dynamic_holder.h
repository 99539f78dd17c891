// Holds the player's figure in the level, moves it from stage to stage, and brings it back to life.
#pragma once

#include <vector>

#include "engine/data/vec2.h"
#include "engine/object/event.h"
#include "game/core/singleton.h"
#include "game/player/player_controller.h"

namespace quill {

class PlayerDynamicHolder : public Component, public FoundInScene<PlayerDynamicHolder> {
 public:
  static inline Event<> stageChanged;  // the player has moved on

  Ref<PlayerController> ActivePlayer;
  bool respawnInitiated = false;
  std::vector<Vec2> positions;  // the player's stand in each stage
  std::vector<Vec2> petPositions;

  void JumpToNextIsland() {}
};

}  // namespace quill

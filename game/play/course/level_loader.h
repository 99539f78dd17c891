// Stands in the level's scene: builds the level that is to be played, and hands the player its aim.
#pragma once

#include "engine/object/one.h"
#include "game/profile/catalogue/remote_data.h"

namespace quill {

class LevelLoader final : public Component, public One<LevelLoader> {
 public:
  RemoteAimingData defaultAimData{20, 39.9f, 3.3f, 12, true};

  void LoadAimData();  // again whenever a new player stands there

  void OnCreate() override;
  void OnDestroy() override;
};

}  // namespace quill

// Builds the level to be played when the level scene opens, and configures the player's aim.
#pragma once

#include "engine/object/singleton.h"
#include "game/profile/catalogue/remote_data.h"

namespace quill {

class LevelLoader final : public Component, public Singleton<LevelLoader> {
 public:
  RemoteAimingData defaultAimData{20, 39.9f, 3.3f, 12, true};

  void LoadAimData();  // called again after each revive

  void OnCreate() override;
  void OnDestroy() override;
};

}  // namespace quill

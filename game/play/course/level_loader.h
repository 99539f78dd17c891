// Stands in the level's scene: finds the level that was asked for, builds it, and hands the player its aim.
#pragma once

#include <string>

#include "engine/object/singleton.h"
#include "game/profile/progress/level_info.h"

namespace quill {

class LevelLoader final : public Component, public FoundInScene<LevelLoader> {
 public:
  static void Describe(Type<LevelLoader>&) {}

  RemoteAimingData defaultAimData{20, 39.9f, 3.3f, 12, true};
  std::string currentLevelName;
  Ref<SceneObject> CurrentLevelPrefab;  // the level's root

  void LoadAimData();  // again whenever a new player stands there

  void BackToLevelMap();
  void BackToShop();  // to what was tried
  void RestartLevel();
  void LoadLevel(int level);
  static bool HasLevel(int level);
  static bool HasTrial(const AnyItem& item);

  void OnCreate() override;
  void OnDestroy() override;

 private:
  static std::string NameOf(int level);
  void LoadLevelWithName(const std::string& name);
};

}  // namespace quill

// Cheats, resets and tests for developers; stays through all scenes. Each button of its panel is a command of
// the same name's row in debug_manager.cpp.
#pragma once

#include "engine/object/component.h"
#include "engine/time/frame_rate.h"
#include "engine/ui/controls.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

class DebugManager final : public Component {
 public:
  static void Describe(Type<DebugManager>& type);

  void OnCreate() override;
  void OnDestroy() override;
  void OnFrame() override;

 private:
  struct Command {
    const char* button;
    void (DebugManager::*run)();
  };
  static const std::vector<Command>& Commands();

  SceneObject* Control(std::string_view name) const;
  void Write(std::string_view control, const std::string& text) const;
  // The whole number that was typed there.
  std::optional<int> Typed(std::string_view input) const;

  void ShowDebug();
  void ShowFps();
  void ShowProfiler();
  void SetFPSLimit();
  void SetFakeVersionCode();
  void ShowFakeVersion() const;
  void CheckAndUpdateLevel();

  void GodMode();
  void InfiniteAmmo();
  void InfiniteSkills();
  void GetAmmo();
  void ShowFullTrajectory();

  void CompleteLevel();
  void GoToNextStage();
  void UnlockLevel();
  void UnlockTowerLevel();
  void StartABLevel();
  void SkipTutorials();

  void AddGold();
  void Gold0();
  void AddGems();
  void Gems0();
  void UnlockItems();
  void UnlockPets();
  void OpenOlderShop() { ScenesLoader::LoadScene(Scene::OlderShop, false); }
  void OpenOlderInventory() { ScenesLoader::LoadScene(Scene::OlderInventory, false); }
  void ResetDailyRewards();
  void ResetVipChest();
  void ResetChests();

  void TestS4Sound();
  void TestS5Sound();
  void DestroySoundManager();
  void DeleteDLC();
  void Remove();

  Ref<SceneObject> debugPanel, levelNameParent, fpsParent, profiler;
  Ref<Toggle> _editorAdAvailable;
  FrameRate rate;
};

}  // namespace quill

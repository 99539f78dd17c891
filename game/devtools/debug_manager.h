// The debug panel with cheats, resets and tests, kept across scenes. To add a button, add a row to `Columns`
// in debug_manager.cpp.
#pragma once

#include "engine/object/component.h"
#include "engine/time/frame_rate.h"
#include "game/play/hits/explosion.h"

namespace quill {

class DebugManager final : public Component {
 public:
  static void Describe(Type<DebugManager>& type);

  void Explode(Vec2 position);  // test explosion

  void OnCreate() override;
  void OnDestroy() override;
  void OnFrame() override;

 private:
  struct Command;
  struct Column;
  static const std::vector<Column>& Columns();
  Json GenerateControls();  // returns the panel's columns and buttons in the format of templates

  SceneObject* FindControl(std::string_view name) const;
  void Write(std::string_view control, const std::string& text) const;
  void Press(const Command& command);
  void ShowToggleStateOnButton(const Command& command) const;
  const std::string& TextTypedNextTo(std::string_view button) const;
  std::optional<int> NumberTypedNextTo(std::string_view button) const;

  void ShowDebug();
  void ShowFps();
  void ShowProfiler();
  void SetFPSLimit();
  void SetFakeVersionCode();
  void ShowFakeVersionCode() const;
  void CheckAndUpdateLevel();

  void FillMana();
  void GetAmmo();
  void SwitchWeapon();
  void SwitchSkill();
  void SetForceMultiplier();
  void ShowFullTrajectory();
  void DebugMouseClicks();
  void ActivateGizmos();
  void ShowGizmos() const;
  void DebugFan();

  void CompleteLevel();
  void GoToNextStage();
  void UnlockLevel();
  void UnlockTowerLevel();
  void StartABLevel();
  void SkipTutorials();
  void OpenOlderShop();       // an earlier design of the shop, for developers only
  void OpenOlderInventory();  // an earlier design of the inventory, for developers only

  void AddGold();
  void Gold0();
  void AddGems();
  void Gems0();
  void Add10Stars();
  void ResetStars();
  void UnlockItems();
  void UnlockPets();
  void ResetDailyRewards();
  void ResetVipChest();
  void ResetChests();
  void SwitchSupply();
  void TestNotification();

  void TestS4Sound();
  void TestS5Sound();
  void DestroySoundManager();
  void DeleteDLC();
  void RemovePanel();

  Ref<SceneObject> debugPanel, levelNameParent, fpsParent, profiler;
  Explosion testExplosion{.metalHoleSize = 1.4, .animationSize = 0.67};
  FrameRate rate;
  Ref<SceneObject> touched;
};

}  // namespace quill

// The screen on which the player opens a chest, one reward at a time.
#pragma once

#include <array>
#include <functional>
#include <optional>
#include <vector>

#include "engine/object/ref_counted_flag.h"
#include "engine/object/singleton.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/catalogue/rewards_manager.h"
#include "game/profile/progress/grant.h"

namespace quill {

class CanvasGroup;
class OkPopup;
class RewardContainer;
class UIChest;
class VideoButton;

class ChestMenuController final : public Component, public Singleton<ChestMenuController> {
 public:
  static void Describe(Type<ChestMenuController>& type);

  // Gives the player everything in the chest at once, then shows it being opened.
  void Setup(ChestType type, ChestRewards& rewards, bool allowDouble, std::function<void()> onClose);
  // Shows the contents first; the player gets them only after watching a video.
  void SetupForVideo(const RewardedChestConfig& chest, bool isLastChance, std::function<void()> onClose);
  void Shake();  // shakes chest and camera when something heavy lands

  void OnStart() override;
  void OnFrame() override;

 private:
  // --- Contents. Each reward is shown on a card.
  void PickRandomLoot(ChestRewards& record);
  void PickRandomAmmo(const ChestRewards& record);
  template <class Item>
  void AddItemToLoot(Item* item);
  RewardContainer* FindFreeContainer() const;

  // --- Opening
  void Show(ChestType type, std::function<void()> atEnd);
  void ShowChest();
  Routine ShakeChest();
  void OpenChest();
  void ShowButtons();

  // --- Doubling and closing
  void SendDoublingTapEvents();
  void Double();
  void Claim();
  void CloseMenu();
  void Reset();
  std::vector<Ref<Button>> Buttons() const;

  Ref<CanvasGroup> chestCanvas;
  Ref<UIChest> chest;
  Ref<CanvasGroup> hand;  // a pointing hand and its text
  Ref<SceneObject> light;
  Ref<Button> openChestBtn;
  std::vector<Ref<RewardContainer>> containers;
  Ref<VideoButton> x2Btn;
  Ref<Button> closeBtn, okBtn;
  Ref<OkPopup> doubledPopup;
  // Only for chests that cost a video.
  Ref<SceneObject> film, lastChance, congratulations, newPieces;
  Ref<VideoButton> claimBtn;
  Ref<Button> leaveBtn;

  const ChestRewards* currentRewards = nullptr;
  std::optional<RewardedChestConfig> videoChest;
  ScopedHold menu;
  Grant loot;  // the contents, drawn at random
  bool allowDouble = true;
  std::function<void()> onClose;
  int rewards = 0;  // number of rewards still in the chest
  int rewardOpened = 0;
  Vec2 chestPosition;
  std::array<Tween, 2> shakes;  // shake the closed chest
  RoutineHandle next;           // the next step that needs no tap: the chest shakes, or the buttons appear
};

}  // namespace quill

// The screen on which a chest is opened, reward by reward.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/object/hold.h"
#include "engine/object/one.h"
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

class ChestMenuController final : public Component, public One<ChestMenuController> {
 public:
  static void Describe(Type<ChestMenuController>& type);

  // Whatever the chest holds is the player's at once.
  void Setup(ChestType type, ChestRewards& rewards, bool allowDouble, std::function<void()> onClose);
  // Here he sees first what a video would bring him.
  void SetupForVideo(const RewardedChestConfig& chest, bool isLastChance, std::function<void()> onClose);
  void Shake();  // something heavy has landed

  void OnStart() override;
  void OnFrame() override;

 private:
  // --- Drawing and giving. Each reward takes a card.
  void DrawLoot(ChestRewards& record);
  void DrawShots(const ChestRewards& record);
  template <class Item>
  void DrawItem(Item* item);
  RewardContainer* FreeContainer() const;

  // --- Opening
  void Show(ChestType type, std::function<void()> atEnd);
  void ShowChest();
  Routine ShakeChest();
  void OpenChest();
  void ShowButtons();

  // --- Doubling and leaving
  void ReportDoubling();
  void Double();
  void Claim();
  void CloseMenu();
  void Reset();
  std::vector<Ref<Button>> Buttons() const;

  Ref<CanvasGroup> chestCanvas;
  Ref<UIChest> chest;
  Ref<CanvasGroup> hand;  // with its text
  Ref<SceneObject> light;
  Ref<Button> openChestBtn;
  std::vector<Ref<RewardContainer>> containers;
  Ref<VideoButton> x2Btn;
  Ref<Button> closeBtn, okBtn;
  Ref<OkPopup> doubledPopup;
  Ref<SceneObject> film;  // these only where a video pays for the chest
  Ref<VideoButton> claimBtn;
  Ref<Button> leaveBtn;
  Ref<SceneObject> lastChance, congratulations, newPieces;

  const ChestRewards* currentRewards = nullptr;
  std::optional<RewardedChestConfig> forVideo;
  Hold menu;
  Grant loot;  // what was drawn from the record
  bool allowDouble = true;
  std::function<void()> onClose;
  int rewards = 0;  // still in the chest
  int rewardOpened = 0;
  Vec2 chestPlace;
  RoutineHandle next;  // what comes without a tap: first it shakes, at last the buttons open
};

}  // namespace quill

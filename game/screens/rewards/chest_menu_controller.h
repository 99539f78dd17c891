// The screen on which a chest is opened, reward by reward.
#pragma once

#include <functional>
#include <vector>

#include "engine/object/singleton.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "game/profile/catalogue/rewards_manager.h"

namespace quill {

struct Armor;
struct Weapon;
class OkPopup;
class RewardContainer;
class UIChest;

class ChestMenuController final : public Singleton<ChestMenuController> {
 public:
  static void Describe(Type<ChestMenuController>& type);

  // Whatever the chest holds is the player's at once. The scene's menu must be hidden; it is back when
  // onClose comes.
  void Setup(ChestType type, ChestRewards& rewards, bool allowDouble, std::function<void()> onClose);
  void Shake();  // something heavy has landed

  void OnStart() override;
  void OnFrame() override;

 private:
  // What was drawn from the chest's record.
  struct Loot {
    std::int64_t gold = 0, gems = 0;
    std::vector<std::pair<Weapon*, int>> ammo;
    std::vector<Armor*> armors;
    std::vector<Weapon*> weapons;
  };

  // --- Drawing and giving. Each reward takes a card.
  void DrawLoot(ChestRewards& record);
  void DrawAmmo(const ChestRewards& record);
  template <class Item>
  void DrawItem(Item* item, std::vector<Item*>& newOnes);
  void Give() const;
  RewardContainer* FreeContainer() const;

  // --- Opening
  void ShowChest();
  Routine ShakeChest();
  void OpenChest();
  void ShowButtons();

  // --- Doubling and leaving
  void WatchAd();
  void Double();
  void CloseMenu();
  void Reset();
  int LevelChestNumber() const;  // of the first four on the road, from 0; else beyond

  Ref<CanvasGroup> chestCanvas;
  Ref<UIChest> chest;
  Ref<CanvasGroup> hand;  // with its text
  Ref<SceneObject> light;
  Ref<Button> openChestBtn;
  std::vector<Ref<RewardContainer>> containers;
  Ref<Button> x2Btn, closeBtn, okBtn;
  Ref<OkPopup> doubledPopup;

  const ChestRewards* currentRewards = nullptr;
  Loot loot;
  bool allowDouble = true;
  std::function<void()> onClose;
  int rewards = 0;  // still in the chest
  int rewardOpened = 0;
  Vec2 chestPlace;
  RoutineHandle shake;
};

}  // namespace quill

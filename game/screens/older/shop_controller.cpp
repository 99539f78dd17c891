#include "game/screens/older/shop_controller.h"

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/render/camera.h"
#include "engine/tween/tween.h"
#include "game/play/level/level_events.h"
#include "game/play/player/player_clothing.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/older/item_description_menu.h"
#include "game/screens/older/pop_up_already_has_item.h"
#include "game/screens/shop/items/item_details.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(ShopController);

namespace {

constexpr Vec2 CameraOriginalPos{-4.9, -4.1}, CameraZoomedPos{-7.2, -5.2};
constexpr double CameraOriginalSize = 9, CameraZoomedSize = 7;
constexpr double moveTime = 0.3, zoomTime = 0.5;

constexpr double buttonsGo = 0.5, buttonsCome = 0.3, inventoryComes = 0.9;

}  // namespace

void ShopController::Describe(Type<ShopController>& type) {
  using Shop = ShopController;
  type.InheritFrom<SceneMenu>();
  type.AddFields<&Shop::cam, &Shop::shopAnim, &Shop::addGoldBtn, &Shop::addGemsBtn>();
  type.AddChildReferences<&Shop::buttons, &Shop::tabs, &Shop::backBtn, &Shop::inventoryBtn,
                          &Shop::notifications, &Shop::notificationsAmount, &Shop::popupHasItem,
                          &Shop::popupNoMoney, &Shop::popupNoInternet, &Shop::popupDiscountReceived>();
}

void ShopController::OnStart() {
  OlderScreen::OnStart();
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;  // build/look renders the scene without player data
  PlayerProgress::HintOpenShop = true;
  for (int i = 0; i < static_cast<int>(buttons.size()); ++i)
    buttons[i]->clicked.Add(this, [this, i] { ShowMenu(i); });
  for (const Ref<Button>& each : {addGoldBtn, addGemsBtn})
    each->clicked.Add(this, [this] {
      // These buttons stay visible above the gem shop. Ignore them there, because the gem shop would cover
      // the tab that they open.
      if (!PopUp::Topmost()) ShowMenu(static_cast<int>(tabs.size()) - 1);
    });
  backBtn->clicked.Add(this, &ShopController::Back);
  inventoryBtn->clicked.Add(this, &ShopController::GoToInventory);
  progress->itemsChanged.Add(this, &ShopController::ShowNotifications);
  ShowNotifications();
  LevelEvents::inPosition.Add(this, [this] { shopAnim->SetBool("hasPlayerArrived", true); });
  SetControlsEnabled(false);
  UIEffects::PanelOpenTransition(
      inventoryBtn->Object(), {.delay = inventoryComes, .onComplete = [this] { SetControlsEnabled(true); }});
}

// --- Tabs

void ShopController::ShowMenu(int number) {
  UIManager::DisableUI();
  for (const Ref<SceneObject>& each : tabs) each->SetActive(false);
  UIEffects::PanelOpenTransition(*tabs[number]);
  Look(true);
  CancelInvoke(&ShopController::ShowButtons);
  Invoke(&ShopController::HideButtons, buttonsGo);
}

void ShopController::HideButtons() {
  for (const Ref<Button>& each : buttons) each->Object().SetActive(false);
}

void ShopController::ShowButtons() {
  for (const Ref<Button>& each : buttons) UIEffects::PanelOpenTransition(each->Object());
}

SceneObject* ShopController::CurrentTab() const {
  const auto open = std::ranges::find_if(tabs, [](const auto& each) { return each->ActiveSelf(); });
  return open == tabs.end() ? nullptr : open->Get();
}

void ShopController::CloseTab() {
  UIEffects::PanelCloseTransition(*CurrentTab());
  Look(false);
  CancelInvoke(&ShopController::HideButtons);
  Invoke(&ShopController::ShowButtons, buttonsCome);
}

void ShopController::Back() {
  const SceneObject* tab = CurrentTab();
  if (!tab) return LoadScene(Scene::LevelMap);
  UIManager::DisableUI(UIEffects::animationTime);  // blocks input while the panel closes
  if (const auto* pages = tab->GetInChildren<ItemDescriptionMenu>())
    return UIEffects::PanelCloseTransition(pages->Object());
  CloseTab();
  std::vector<AnyItem> own;
  if (Weapon* first = PlayerProgress::Instance()->EquippedWeapon(1)) own.push_back(first);
  Preview(own);
}

void ShopController::GoToInventory() {
  if (CurrentTab()) CloseTab();
  LoadScene(Scene::OlderInventory);
}

void ShopController::Look(bool closely) {
  Tween::MoveLocal(cam->Object(), closely ? CameraZoomedPos : CameraOriginalPos, moveTime);
  Tween::To(
      cam.Get(), closely ? CameraZoomedSize : CameraOriginalSize, zoomTime, [this] { return cam->size; },
      [this](double size) { cam->size = size; });
}

void ShopController::Preview(const std::vector<AnyItem>& items) const {
  PlayerDynamicHolder::Player()->Get<PlayerClothing>()->ResetArmors();
  for (const AnyItem& each : items) TryOn(each);
}

// --- Messages

void ShopController::ShowNotifications() {
  notifications->SetActive(newItems > 0);
  notificationsAmount->SetText(std::to_string(newItems));
}

void ShopController::ShowNoMoney(bool isGold) const {
  popupNoMoney->isGold = isGold;
  popupNoMoney->OpenPopup();
}

void ShopController::ShowDiscount(bool isReceived) const {
  (isReceived ? popupDiscountReceived : popupNoInternet)->OpenPopup();
}

}  // namespace quill

#include "game/screens/older/inventory_menu_controller.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "game/play/level/level_events.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/older/inventory_equipment_ui.h"
#include "game/screens/older/inventory_item.h"
#include "game/screens/shop/shop_category.h"
#include "game/ui/panels/ui_effects.h"

namespace quill {

COMPONENT(InventoryMenuController);

namespace {
constexpr double menuComes = 0.5, shopComes = 0.4;
}

void InventoryMenuController::Describe(Type<InventoryMenuController>& type) {
  using Inventory = InventoryMenuController;
  type.InheritFrom<SceneMenu>();
  type.AddFields<&Inventory::entry, &Inventory::addGoldBtn, &Inventory::addGemsBtn>();
  type.AddChildReferences<&Inventory::inventoryMenu, &Inventory::tabs, &Inventory::tabsMenus,
                          &Inventory::backBtn, &Inventory::shopBtn>();
}

void InventoryMenuController::OnCreate() {
  OlderScreen::OnCreate();
  if (!PlayerProgress::Instance()) return;  // build/look renders the scene without player data
  for (SceneObject* each : {inventoryMenu.Get(), &backBtn->Object(), &shopBtn->Object()})
    each->SetActive(false);
}

void InventoryMenuController::OnStart() {
  OlderScreen::OnStart();
  if (!PlayerProgress::Instance()) return;
  newItems = 0;
  AddItems();
  for (int i = 0; i < static_cast<int>(tabs.size()); ++i)
    tabs[i]->chosen.Add(this, [this, i] { ShowTab(i); });
  ShowTab(0);
  backBtn->clicked.Add(this, [this] { Leave(Scene::LevelMap); });
  for (const Ref<Button>& each : {shopBtn, addGoldBtn, addGemsBtn})
    each->clicked.Add(this, [this] { Leave(Scene::OlderShop); });
  for (const Ref<Button>& each : {addGoldBtn, addGemsBtn})
    each->SetInteractable(PlayerProgress::IsShopUnlocked());
  LevelEvents::inPosition.Add(this, [this] { Invoke(&InventoryMenuController::ShowMenu, menuComes); });
}

void InventoryMenuController::AddItems() {
  for (const AnyItem& each : PlayerProgress::Instance()->AllItems()) {
    if (each.index() >= tabsMenus.size() || !PlayerProgress::Owns(each)) continue;
    SceneObject* content = tabsMenus[each.index()]->Find("Content");
    SceneObject* made = Assets::Instantiate(entry, {.parent = content, .active = false});
    made->Get<InventoryItem>()->item = each;
    made->SetActive(true);
  }
}

void InventoryMenuController::ShowMenu() {
  UIEffects::PanelOpenTransition(*inventoryMenu);
  backBtn->Object().SetActive(true);  // animates itself
  UIEffects::PanelOpenTransition(shopBtn->Object(), {.delay = shopComes});
}

void InventoryMenuController::ShowTab(int number) {
  for (int i = 0; i < static_cast<int>(tabs.size()); ++i) {
    tabs[i]->ShowAsOpenTab(i == number);
    tabsMenus[i]->SetActive(false);
  }
  UIEffects::PanelOpenTransition(*tabsMenus[number]);
}

void InventoryMenuController::Leave(Scene scene) {
  if (InventoryEquipmentUI::Instance()->SaveEquipment()) LoadScene(scene);
}

}  // namespace quill

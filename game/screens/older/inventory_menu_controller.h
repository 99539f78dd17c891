// The older inventory: three tabs with the player's items, and the postman, who wears them.
#pragma once

#include "engine/assets/names.h"
#include "engine/ui/button.h"
#include "game/screens/older/older_screen.h"

namespace quill {

class InventoryEquipmentUI;
class ShopCategory;

class InventoryMenuController final : public OlderScreen {
 public:
  static void Describe(Type<InventoryMenuController>& type);
  void OnCreate() override;
  void OnStart() override;

 private:
  void AddItems();
  void ShowMenu();
  void ShowTab(int number);
  void Leave(Scene scene);

  TemplateName entry;
  Ref<SceneObject> inventoryMenu;
  std::vector<Ref<ShopCategory>> tabs;
  std::vector<Ref<SceneObject>> tabsMenus;  // weapons, armor, skills: in the order of AnyItem's types
  Ref<Button> backBtn, shopBtn, addGoldBtn, addGemsBtn;
};

}  // namespace quill

#include "game/screens/older/item_description_menu.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "game/screens/older/shop_controller.h"
#include "game/screens/older/shop_item_description.h"
#include "game/ui/panels/ui_effects.h"

namespace quill {

COMPONENT(ItemDescriptionMenu);

void ItemDescriptionMenu::Describe(Type<ItemDescriptionMenu>& type) {
  using Menu = ItemDescriptionMenu;
  type.AddFields<&Menu::page>();
  type.AddChildReferences<&Menu::title, &Menu::content, &Menu::snapScroller, &Menu::closeBtn>();
}

void ItemDescriptionMenu::OnCreate() {
  snapScroller->pageChanged.Add(this, &ItemDescriptionMenu::PageChanged);
  closeBtn->clicked.Add(this, [this] { UIEffects::PanelCloseTransition(Object()); });
}

void ItemDescriptionMenu::AddPage(const Ware& ware) const {
  Assets::Instantiate(page, {.parent = content.Get()})->Get<ShopItemDescription>()->ware = ware;
}

void ItemDescriptionMenu::GoToPage(int number) {
  UIEffects::PanelOpenTransition(Object());
  Start(&ItemDescriptionMenu::Open, number);
}

Routine ItemDescriptionMenu::Open(int number) {
  co_await NextFrame();  // waits until the pages have been laid out
  snapScroller->ScrollToImediate(number);
}

void ItemDescriptionMenu::PageChanged(int number) {
  const Ware& ware = content->Child(number)->Get<ShopItemDescription>()->ware;
  title->SetText(ware.Name());
  ShopController::Instance()->Preview(ware.items);
}

}  // namespace quill

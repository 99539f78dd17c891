#include "game/screens/older/item_menu.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/older/item_description_menu.h"
#include "game/screens/older/shop_item.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

COMPONENT(ItemMenu);
COMPONENT(WeaponMenu);
COMPONENT(ArmorMenu);

namespace {
constexpr int cellsOnPage = 8;
}

void ItemMenu::Describe(Type<ItemMenu>& type) {
  type.AddFields<&ItemMenu::cell, &ItemMenu::empty>();
  type.AddChildReferences<&ItemMenu::content, &ItemMenu::scroll, &ItemMenu::descriptionMenu>();
}

void ItemMenu::OnStart() {
  if (!PlayerProgress::Instance()) return;  // build/look renders the scene without player data
  Setup();
  while (content->Children().size() % cellsOnPage != 0) AddEmptyCell();
  const std::vector<ShopItem*> cells = content->GetAllInChildren<ShopItem>(true);
  for (int i = 0; i < static_cast<int>(cells.size()); ++i) {
    descriptionMenu->AddPage(cells[i]->ware);
    cells[i]->infoBtn->clicked.Add(this, [this, i] { descriptionMenu->GoToPage(i); });
  }
}

void ItemMenu::AddCell(std::vector<AnyItem> sold) {
  SceneObject* made = Assets::Instantiate(cell, {.parent = content.Get(), .active = false});
  made->Get<ShopItem>()->ware.items = std::move(sold);
  made->SetActive(true);
}

void ItemMenu::AddEmptyCell() const { Assets::Instantiate(empty, {.parent = content.Get()}); }

// A swipe only turns the topmost pages, and none while a popup is open.
void ItemMenu::OnFrame() {
  const bool isCovered = PopUp::Topmost();
  scroll->Get<SwipeManager>()->SetEnabled(!isCovered && !descriptionMenu->Object().ActiveSelf());
  descriptionMenu->GetInChildren<SwipeManager>(true)->SetEnabled(!isCovered);
}

void ItemMenu::OnDisable() {
  if (scroll) scroll->ScrollToImediate(0);
}

void WeaponMenu::Setup() {
  for (Weapon& each : PlayerProgress::Instance()->weaponsManager.Items) AddCell({&each});
}

void ArmorMenu::Setup() {
  std::vector<Armor>& pieces = PlayerProgress::Instance()->armorsManager.Items;
  for (const Armor& suit : pieces) {
    if (suit.armorType == ArmorType::Helmet) continue;  // sold together with its suit
    // The helmet comes first, since it is shown above the suit.
    std::vector<AnyItem> set;
    for (Armor& each : pieces)
      if (each.armorSet == suit.armorSet)
        set.insert(each.armorType == ArmorType::Helmet ? set.begin() : set.end(), &each);
    AddEmptyCell();  // a set is as high as two cells
    AddCell(std::move(set));
  }
}

}  // namespace quill

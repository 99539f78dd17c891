#include "game/screens/older/shop_item_description.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/older/pop_up_already_has_item.h"
#include "game/screens/older/shop_controller.h"
#include "game/ui/panels/money_animations.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ShopItemDescription);

namespace {

constexpr int Discounted(int price) { return price * 4 / 5; }

void Write(const Ref<Label>& label, int price) { label->SetText(MoneyAnimations::ParseLongToMoney(price)); }

}  // namespace

void ShopItemDescription::Describe(Type<ShopItemDescription>& type) {
  using Page = ShopItemDescription;
  type.AddFields<&Page::currencyImages>();
  type.AddChildReferences<&Page::description, &Page::unlockConditionText, &Page::itemsImages,
                          &Page::priceText, &Page::oldPrice, &Page::discountPrice, &Page::bundlePrice,
                          &Page::oldBundlePrice, &Page::buyBtn, &Page::discountBtn, &Page::buybundleBtn,
                          &Page::inventoryBtn, &Page::unlockParent, &Page::soldItemParent,
                          &Page::unsoldItemParent>();
}

void ShopItemDescription::OnCreate() {
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;  // build/look renders the scene without player data
  description->SetText(ware.Description());
  buyBtn->clicked.Add(this, &ShopItemDescription::BuyItem);
  buybundleBtn->clicked.Add(this, &ShopItemDescription::BuyBundle);
  discountBtn->clicked.Add(this, &ShopItemDescription::WatchAd);
  inventoryBtn->clicked.Add(this, [] { ShopController::Instance()->GoToInventory(); });
  progress->itemsChanged.Add(this, &ShopItemDescription::Refresh);
  Refresh();
}

void ShopItemDescription::Refresh() {
  const bool isOwned = ware.IsOwned(), isLocked = ware.IsLocked();
  const bool isSkill = std::holds_alternative<Skill*>(ware.items.at(0));
  soldItemParent->SetActive(isOwned);
  unsoldItemParent->SetActive(!isOwned);
  unlockParent->SetActive(isLocked);
  unlockConditionText->SetText(ware.UnlockCondition());
  buybundleBtn->Object().SetActive(isSkill && !isLocked);
  ShowPictures(itemsImages, ware.DistinctItems(), isLocked);
  ShowPrices();
}

void ShopItemDescription::ShowPrices() const {
  const int price = ware.Price();
  Write(priceText, hasDiscount ? Discounted(price) : price);
  Write(oldPrice, price);
  Write(discountPrice, Discounted(price));
  Write(oldBundlePrice, bundle * price);
  Write(bundlePrice, Discounted(bundle * price));
  for (const Ref<Image>& each : currencyImages) each->sprite = ware.Currency();
  discountBtn->SetInteractable(!hasDiscount);
}

// --- Buying

void ShopItemDescription::BuyItem() {
  const std::vector<AnyItem> owned = ware.OwnedItems();
  if (owned.empty()) return Buy(*priceText);
  ShopController::Instance()->popupHasItem->Show(owned, [this] { Buy(*priceText); });
}

void ShopItemDescription::Buy(const Label& tag, int times) {
  const std::int64_t price = MoneyAnimations::ParseMoneyToLong(tag.Text());
  const bool isGold = ware.CostsGold();
  PlayerProgress& player = *PlayerProgress::Instance();
  // The gold that a set gives back can't be used to pay for it.
  if ((isGold ? player.Gold() : player.Gems()) < price)
    return ShopController::Instance()->ShowNoMoney(isGold);
  Grant purchase{.gold = ware.GoldReward()};
  (isGold ? purchase.gold : purchase.gems) -= price;
  for (int i = 0; i < times; ++i)
    purchase.items.insert(purchase.items.end(), ware.items.begin(), ware.items.end());
  OlderScreen::newItems = OlderScreen::newItems + times * static_cast<int>(ware.DistinctItems().size());
  player.Give(purchase);  // saves `newItems`, too
  SoundManager::PlayOnce("Buy_Button"_sound);
  UIManager::DisableUI();  // a double tap must not buy twice
}

// Doesn't show an ad: a random number decides whether there is a discount.
void ShopItemDescription::WatchAd() {
  hasDiscount = Random::Range(0, 2) == 1;
  ShopController::Instance()->ShowDiscount(hasDiscount);
  ShowPrices();
}

}  // namespace quill

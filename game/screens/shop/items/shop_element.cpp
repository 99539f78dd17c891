#include "game/screens/shop/items/shop_element.h"

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/shop/items/item_details.h"
#include "game/screens/shop/shop_manager.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/money_animations.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ShopElement);

namespace {

constexpr double longEnough = 1;  // seconds in view after which a new item counts as seen
constexpr Color faded{1, 1, 1, 0.55f};

void ShowPrice(const Ref<Button>& button, int price, std::int64_t money) {
  button->GetInChildren<Label>(true)->SetText(MoneyAnimations::ParseLongToMoney(price));
  button->Get<Image>()->grey = money < price;
}

}  // namespace

void ShopElement::Describe(Type<ShopElement>& type) {
  using Cell = ShopElement;
  type.AddOptionalChildReferences<&Cell::details>();
  type.AddChildReferences<&Cell::title, &Cell::itemImage, &Cell::lockedObjects, &Cell::premiumEffect,
                          &Cell::inUse, &Cell::exclamationMark, &Cell::condition, &Cell::unlockConditionText,
                          &Cell::lockedPriceText, &Cell::buyBtn, &Cell::unlockBtn, &Cell::instantBuyBtn,
                          &Cell::equipBtn, &Cell::unequipBtn, &Cell::infoBtn, &Cell::previewBtn>();
}

void ShopElement::Setup(const AnyItem& offer) {
  item = offer;
  const GameItem& facts = ItemOf(item);
  if (const auto* texts = Localizations::GetOutfitTranslation(facts.name)) title->SetText(texts->Name);
  itemImage->sprite = Sprites::Find(facts.imageRef);

  buyBtn->clicked.Add(this, [this, &facts] { Buy({.gold = -facts.price, .items = {item}}); });
  instantBuyBtn->clicked.Add(this, [this, &facts] { Buy({.gems = -facts.unlockPrice, .items = {item}}); });
  unlockBtn->clicked.Add(this, [this, &facts] { Buy({.gems = -facts.unlockPrice, .unlocked = {item}}); });
  equipBtn->clicked.Add(this, &ShopElement::Equip);
  unequipBtn->clicked.Add(this, &ShopElement::Unequip);
  previewBtn->clicked.Add(this, [this] { ShopManager::Instance()->Preview(item); });
  infoBtn->clicked.Add(this, [this] { ShopManager::Instance()->ShowDescription(item); });

  PlayerProgress& progress = *PlayerProgress::Instance();
  progress.itemsChanged.Add(this, &ShopElement::Refresh);
  progress.moneyChanged.Add(this, &ShopElement::Refresh);
  Refresh();
}

void ShopElement::Refresh() {
  ShowItemDetails(Object(), item);
  const PlayerProgress& player = *PlayerProgress::Instance();
  const GameItem& facts = ItemOf(item);
  const int collected =
      (std::holds_alternative<Pet*>(item) ? LevelSeries::tower : LevelSeries::islands).Stars();
  const ItemOwnership ownership = PlayerProgress::OwnershipOf(item);
  const bool isOwned = ownership == ItemOwnership::Owned, isWorn = player.IsEquipped(item);
  const bool isEarned = !facts.isPremiumItem && collected >= facts.unlockStarAmount;
  const bool isForSale = isOwned || isEarned || ownership == ItemOwnership::Unlocked;
  const bool isLocked = !isForSale && !facts.isPremiumItem;

  lockedObjects->SetActive(isLocked);
  premiumEffect->SetActive(!isForSale && facts.isPremiumItem);
  inUse->SetActive(isWorn);
  condition->SetActive(isLocked);
  if (details) details->SetActive(!isLocked);  // details and condition use the same space
  itemImage->grey = isLocked;
  itemImage->SetColor(isLocked ? faded : Color{});
  unlockConditionText->SetText(fmt::format("{}/{}", collected, facts.unlockStarAmount));
  lockedPriceText->SetText(MoneyAnimations::ParseLongToMoney(facts.price));
  exclamationMark->SetActive(PlayerProgress::IsForSaleAndUnseen(item, collected));

  ShowPrice(buyBtn, facts.price, player.Gold());
  ShowPrice(unlockBtn, facts.unlockPrice, player.Gems());
  ShowPrice(instantBuyBtn, facts.unlockPrice, player.Gems());
  Offer(isWorn ? unequipBtn : isOwned ? equipBtn : isForSale ? buyBtn : isLocked ? unlockBtn : instantBuyBtn);
}

void ShopElement::Offer(const Ref<Button>& button) {
  const Ref<Button> before = std::exchange(offered, button);
  if (before == button) return;
  if (!before) return button->Object().SetActive(true);
  before->Object().SetActive(false);
  UIEffects::PanelOpenTransition(button->Object(), {.speed = 3});
  UIManager::DisableUI();  // a second tap must not press the next button in the same place
}

// --- Actions

void ShopElement::Buy(const Grant& purchase) {
  PlayerProgress& progress = *PlayerProgress::Instance();
  if (PlayerProgress::Owns(item)) return;
  if (!progress.Give(purchase)) return ShopManager::Instance()->ShowNoMoney(purchase.gold < 0);
  SoundManager::PlayOnce("Buy_Button"_sound);
  if (purchase.items.empty()) return;
  const auto isOwned = [](Weapon& each) { return PlayerProgress::Owns(&each); };
  if (std::holds_alternative<Weapon*>(item) &&
      std::ranges::count_if(progress.weaponsManager.Items, isOwned) == 2)
    AnalyticsEventsManager::SecondWeaponBought();
  Equip();
}

// Weapons and skills have three slots each, which only the player can empty. A new armor or pet replaces the
// old one.
void ShopElement::Equip() {
  const bool hasOnePlace = std::holds_alternative<Armor*>(item) || std::holds_alternative<Pet*>(item);
  if (!PlayerProgress::Instance()->Equip(item, hasOnePlace))
    return ShopManager::Instance()->noFreeSlot.Raise(item);
  PlayEquipSound(item);
  // Puts the weapon into the postman's hands.
  if (std::holds_alternative<Weapon*>(item)) ShopManager::Instance()->Preview(item);
}

void ShopElement::Unequip() {
  if (IsBasicWeapon(item)) return ShopManager::Instance()->noFreeSlot.Raise(item);
  PlayerProgress::Instance()->Unequip(item);
  PlayEquipSound(item);
}

// --- New items, until the player has seen them

bool ShopElement::IsVisible() const {
  const ScrollView* list = GetInParents<ScrollView>();
  return list && list->Get<UiFrame>()->ContainsWorld(Object().Position()) &&
         ShopManager::Instance()->CurrentCategory() == static_cast<int>(item.index());
}

void ShopElement::OnFrame() {
  if (!exclamationMark->ActiveSelf()) return;
  focusTimer = IsVisible() ? focusTimer + Time::Delta() : 0;
  if (focusTimer <= longEnough) return;
  exclamationMark->SetActive(false);
  PlayerProgress::Instance()->MarkAsSeen(item);
}

}  // namespace quill

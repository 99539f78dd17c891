#include "game/screens/offers/buy_coin.h"

#include "engine/object/fields.h"
#include "engine/ui/image.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/panels/money_animations.h"
#include "game/ui/panels/money_ui_manager.h"

namespace quill {

COMPONENT(BuyCoin);
COMPONENT(BuyConfirmationPopup);

namespace {

// The largest amount of gold that each picture stands for. For even more gold, the last picture is used.
constexpr std::array heaps{500, 2000, 10000, 25000, 99999};

const Sprite* GoldPictureFor(int gold) {
  const auto size = std::lower_bound(heaps.begin(), heaps.end(), gold) - heaps.begin();
  return Sprites::Find("ui/currency/gold-" + std::to_string(size + 1));
}

}  // namespace

void BuyCoin::Describe(Type<BuyCoin>& type) {
  type.AddFields<&BuyCoin::quantity, &BuyCoin::price>();
  type.AddChildReferences<&BuyCoin::quantityText, &BuyCoin::priceText, &BuyCoin::buyBtn>();
}

void BuyCoin::OnStart() {
  quantityText->SetText(MoneyAnimations::ParseLongToMoney(quantity));
  priceText->SetText(MoneyAnimations::ParseLongToMoney(price));
  buyBtn->clicked.Add(this, [this] { BuyConfirmationPopup::Instance()->Setup(quantity, price); });
}

void BuyConfirmationPopup::Describe(Type<BuyConfirmationPopup>& type) {
  using Popup = BuyConfirmationPopup;
  type.InheritFrom<PopUp>();
  type.AddChildReferences<&Popup::itemQuantity, &Popup::itemPrice, &Popup::itemImage, &Popup::buyBtn>();
  type.AddFields<&Popup::noMoney>();
}

void BuyConfirmationPopup::Setup(int quantity, int price) {
  itemQuantity->SetText(MoneyAnimations::ParseLongToMoney(quantity));
  itemPrice->SetText(MoneyAnimations::ParseLongToMoney(price));
  itemImage->sprite = GoldPictureFor(quantity);
  buyBtn->SetInteractable(true);
  buyBtn->RemoveAllListeners();
  buyBtn->clicked.Add(this, [this, quantity, price] { Buy(quantity, price); });
  OpenPopup();
}

// The button is disabled first, since a second tap during the closing animation would pay again.
void BuyConfirmationPopup::Buy(int quantity, int price) {
  buyBtn->SetInteractable(false);
  ClosePopup();
  if (PlayerProgress::Instance()->Give({.gold = quantity, .gems = -price}))
    return MoneyUIManager::AnimateCoins(true, false);
  noMoney->isGold = false;
  noMoney->OpenPopup();
}

}  // namespace quill

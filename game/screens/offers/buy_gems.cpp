#include "game/screens/offers/buy_gems.h"

#include "engine/object/fields.h"
#include "engine/ui/frame.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/money_animations.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(BuyGems);

void BuyGems::Describe(Type<BuyGems>& type) {
  type.AddChildReferences<&BuyGems::quantityText, &BuyGems::priceText, &BuyGems::oldPrice,
                          &BuyGems::dscAmountText, &BuyGems::discountObjs, &BuyGems::buyBtn>();
}

void BuyGems::OnStart() {
  buyBtn->clicked.Add(this, [this] { Purchases::Instance()->Buy(sold, *buyBtn); });
  Purchases::Opened.Add(this, &BuyGems::Offer);
  UIManager::newDay.Add(this, &BuyGems::Offer);
  Offer();
}

void BuyGems::Offer() {
  const auto [usual, sale, isOnSale, discount] = GemButtons().at(Object().name);
  sold = isOnSale ? sale.product : usual.product;
  quantityText->SetText(MoneyAnimations::ParseLongToMoney(FindProduct(sold)->Gems()));
  priceText->SetText(Purchases::PriceOf(sold));
  discountObjs->SetActive(isOnSale);
  oldPrice->SetText(Purchases::PriceOf(usual.product));
  dscAmountText->SetText(discount);
}

}  // namespace quill

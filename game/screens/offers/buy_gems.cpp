#include "game/screens/offers/buy_gems.h"

#include "engine/object/fields.h"
#include "engine/time/date.h"
#include "game/base/coroutines_manager.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/money_animations.h"

namespace quill {

COMPONENT(BuyGems);

namespace {
constexpr double pause = 1;  // between two purchases
}

void BuyGems::Describe(Type<BuyGems>& type) {
  type.Field("usual", &BuyGems::usual);
  type.Field("atWeekend", &BuyGems::atWeekend);
  type.Parts<&BuyGems::quantityText, &BuyGems::priceText, &BuyGems::oldPrice, &BuyGems::dscAmountText,
             &BuyGems::discountObjs, &BuyGems::buyBtn>();
}

void BuyGems::OnStart() {
  const bool isCheap = atWeekend != PurchaseType::NotDefined && Date::Now().IsWeekend();
  const PurchaseType sold = isCheap ? atWeekend : usual;
  const Product& product = *FindProduct(sold);
  quantityText->SetText(MoneyAnimations::ParseLongToMoney(product.gems));
  priceText->SetText(Purchases::PriceOf(sold));
  discountObjs->SetActive(isCheap);
  oldPrice->SetText(Purchases::PriceOf(usual));
  dscAmountText->SetText(fmt::format("-{}%", product.discount));
  buyBtn->clicked.Add(this, [this, sold] {
    CoroutinesManager::ReactivateButton(*buyBtn, pause, true);
    Purchases::Instance()->Buy(sold);
  });
}

}  // namespace quill

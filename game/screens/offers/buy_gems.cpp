#include "game/screens/offers/buy_gems.h"

#include "engine/object/fields.h"
#include "engine/time/date.h"
#include "engine/ui/frame.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/money_animations.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(BuyGems);

namespace {

PurchaseType ProductToSell(const CrystalPurchaseShopConfig& remoteOffer, PurchaseType usualProduct) {
  const Product* product = FindProduct(remoteOffer.IapType);
  return product ? product->type : usualProduct;
}

}  // namespace

void BuyGems::Describe(Type<BuyGems>& type) {
  type.AddFields<&BuyGems::usual, &BuyGems::atWeekend>();
  type.AddChildReferences<&BuyGems::quantityText, &BuyGems::priceText, &BuyGems::oldPrice,
                          &BuyGems::dscAmountText, &BuyGems::discountObjs, &BuyGems::buyBtn>();
}

// Remote settings can replace the product that this tile sells, and put it on sale on any day.
void BuyGems::ApplyRemoteValues() {
  if (!RemoteData::CrystalsShopConfig) return;
  const auto& [places, sale3, sale5] = *RemoteData::CrystalsShopConfig;
  const std::string& place = Object().name;
  if (const auto found = places.find(place); found != places.end())
    usual = ProductToSell(found->second, usual);
  const auto& sale = place == "3" ? sale3 : sale5;
  if (!sale || (place != "3" && place != "5")) return;
  atWeekend = ProductToSell(*sale, atWeekend);
  isDiscountedEveryDay = true;
  saleText = sale->Discount;
}

void BuyGems::OnStart() {
  ApplyRemoteValues();
  buyBtn->clicked.Add(this, [this] { Purchases::Instance()->Buy(sold, *buyBtn); });
  Purchases::Opened.Add(this, &BuyGems::Offer);
  UIManager::newDay.Add(this, &BuyGems::Offer);
  Offer();
}

void BuyGems::Offer() {
  const bool isOnSale = isDiscountedEveryDay || Date::Now().IsWeekend();
  const bool isCheap = isOnSale && atWeekend != PurchaseType::NotDefined;
  sold = isCheap ? atWeekend : usual;
  const Product& product = *FindProduct(sold);
  quantityText->SetText(MoneyAnimations::ParseLongToMoney(product.Gems()));
  priceText->SetText(Purchases::PriceOf(sold));
  discountObjs->SetActive(isCheap);
  oldPrice->SetText(Purchases::PriceOf(usual));
  dscAmountText->SetText(saleText.empty() ? fmt::format("-{}%", product.discount) : saleText);
}

}  // namespace quill

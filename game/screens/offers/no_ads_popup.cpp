#include "game/screens/offers/no_ads_popup.h"

#include "engine/object/fields.h"
#include "engine/ui/frame.h"
#include "engine/ui/label.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/money_animations.h"

namespace quill {

COMPONENT(NoAdsPopup);

void NoAdsPopup::Describe(Type<NoAdsPopup>& type) {
  type.InheritFrom<PopUp>();
  type.AddChildReferences<&NoAdsPopup::buyBtn, &NoAdsPopup::gold>();
}

void NoAdsPopup::OnStart() {
  buyBtn->clicked.Add(this, [] { Purchases::Instance()->Buy(PurchaseType::NoAds); });
  // Closes this popup at once, before `PackReceivedPopup` opens.
  Purchases::Bought.Add(this, [this](PurchaseType) { OnFrame(); });
  Purchases::Opened.Add(this, &NoAdsPopup::ShowPrice);
}

// Closes the popup once ads are removed, even if the store has only restored an earlier purchase.
void NoAdsPopup::OnFrame() {
  if (isOpen && !PurchaiseIAP::IsAdsEnabled()) ClosePopup();
}

void NoAdsPopup::ShowPrice() {
  buyBtn->GetInChildren<Label>(true)->SetText(Purchases::PriceOf(PurchaseType::NoAds));
}

void NoAdsPopup::OpenPopup(bool independentUpdate, std::function<void()> onComplete) {
  ShowPrice();
  gold->GetInChildren<Label>(true)->SetText(
      "+" + MoneyAnimations::ParseLongToMoney(FindProduct(PurchaseType::NoAds)->gold));
  PopUp::OpenPopup(independentUpdate, std::move(onComplete));
}

}  // namespace quill

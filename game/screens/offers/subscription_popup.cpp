#include "game/screens/offers/subscription_popup.h"

#include "engine/device/device.h"
#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "game/services/start/strings.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(VipPlan);
COMPONENT(SubscriptionPopup);
COMPONENT(VipInfoPopup);

void VipPlan::Describe(Type<VipPlan>& type) {
  type.Field("product", &VipPlan::product);
  type.Field("period", &VipPlan::period);
  type.Parts<&VipPlan::name, &VipPlan::price, &VipPlan::highlight, &VipPlan::tick>();
}

void VipPlan::Show(bool isChosen) {
  Localizations::GetTranslation(period, "", name.Get());
  price->SetText(Purchases::PriceOf(product));
  highlight->SetActive(isChosen);
  tick->SetActive(isChosen);
}

void SubscriptionPopup::Describe(Type<SubscriptionPopup>& type) {
  using Popup = SubscriptionPopup;
  type.Inherit<PopUp>();
  type.Parts<&Popup::plans, &Popup::renewal, &Popup::buyBtn, &Popup::infoBtn, &Popup::privacyBtn,
             &Popup::termsBtn, &Popup::crown>();
  type.Field("vipInfo", &Popup::vipInfo);
}

void SubscriptionPopup::OnStart() {
  for (const Ref<VipPlan>& each : plans)
    each->Get<Button>()->clicked.Add(this, [this, each] { Choose(*each); });
  buyBtn->clicked.Add(this, [this] { Purchases::Instance()->Buy(chosen); });
  infoBtn->clicked.Add(this, [this] { vipInfo->OpenPopup(); });
  privacyBtn->clicked.Add(this, [] { Device::OpenLink(Strings::PrivacyPolicyLink); });
  termsBtn->clicked.Add(this, [] { Device::OpenLink(Strings::TermsOfUse); });
  Purchases::Bought().Add(this, [this](PurchaseType bought) {
    if (isOpen && bought == chosen) ClosePopup();
  });
  Tween::MoveLocalY(*crown, crown->LocalPosition().y + 20, 2).With(Ease::InOutSine).BackAndForth();
}

void SubscriptionPopup::OpenPopup(bool independentUpdate, std::function<void()> onComplete) {
  Choose(*plans.front());
  PopUp::OpenPopup(independentUpdate, std::move(onComplete));
}

void SubscriptionPopup::Choose(const VipPlan& plan) {
  chosen = plan.product;
  for (const Ref<VipPlan>& each : plans) each->Show(each->product == chosen);
  renewal->SetText(fmt::format(
      "{}: {}. {}", plan.name->Text(), plan.price->Text(),
      Localizations::GetTranslation("SUBRENEW", "Renews by itself until you cancel it in the store.")));
}

void VipInfoPopup::Describe(Type<VipInfoPopup>& type) {
  type.Inherit<OkPopup>();
  type.Parts<&VipInfoPopup::pieces, &VipInfoPopup::text>();
}

void VipInfoPopup::OnStart() {
  OkPopup::OnStart();
  for (std::size_t i = 0; i < pieces.size(); ++i)
    pieces[i]->clicked.Add(this, [this, i] {
      const AnyItem piece = FindProduct(PurchaseType::MonthlySubscription)->Items().at(i);
      if (const auto* texts = Localizations::GetOutfitTranslation(ItemOf(piece).name))
        text->SetText(texts->Description);
    });
}

}  // namespace quill

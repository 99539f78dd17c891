#include "game/screens/offers/subscription_popup.h"

#include "engine/device/device.h"
#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "engine/ui/image.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/profile/progress/subscriptions_manager.h"
#include "game/services/phone/server_time_manager.h"
#include "game/services/start/strings.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(VipPlan);
COMPONENT(SubscriptionPopup);
COMPONENT(VipInfoPopup);

namespace {

// The health and mana that a piece of armor adds, on a line of its own. Empty for other items.
std::string ArmorBonusText(const AnyItem& piece) {
  Armor* const* armor = std::get_if<Armor*>(&piece);
  if (!armor) return "";
  std::string bonus;
  const auto add = [&](int number, const char* icon) {
    if (number > 0) bonus += fmt::format("{}<sprite={}> +{}", bonus.empty() ? "<br>" : "   ", icon, number);
  };
  add((*armor)->healthBonus, "ui/icons/heart");
  add((*armor)->manaBonus, "ui/hud/mana");
  return bonus;
}

}  // namespace

void VipPlan::Describe(Type<VipPlan>& type) {
  type.AddFields<&VipPlan::product, &VipPlan::period>();
  type.AddChildReferences<&VipPlan::name, &VipPlan::price, &VipPlan::highlight, &VipPlan::tick>();
}

void VipPlan::Show(bool isChosen) {
  Localizations::GetTranslation(period, "", name.Get());
  price->SetText(Purchases::PriceOf(product));
  highlight->SetActive(isChosen);
  tick->SetActive(isChosen);
}

void SubscriptionPopup::Describe(Type<SubscriptionPopup>& type) {
  using Popup = SubscriptionPopup;
  type.InheritFrom<PopUp>();
  type.AddChildReferences<&Popup::plans, &Popup::renewal, &Popup::buyBtn, &Popup::infoBtn, &Popup::privacyBtn,
                          &Popup::termsBtn, &Popup::noAds, &Popup::crown, &Popup::gleam>();
  type.AddFields<&Popup::vipInfo>();
}

void SubscriptionPopup::OnStart() {
  for (const Ref<VipPlan>& each : plans)
    each->Get<Button>()->clicked.Add(this, [this, each] { Choose(*each); });
  buyBtn->clicked.Add(this, [this] {
    if (!ServerTimeManager::IsTimeSynced()) return;
    Purchases::Instance()->Buy(chosen, *buyBtn);
  });
  infoBtn->clicked.Add(this, [this] { vipInfo->OpenPopup(); });
  privacyBtn->clicked.Add(this, [] { Device::OpenLink(Strings::PrivacyPolicyLink); });
  termsBtn->clicked.Add(this, [] { Device::OpenLink(Strings::TermsOfUse); });
  // Closes this popup at once, before `PackReceivedPopup` opens.
  Purchases::Bought.Add(this, [this](PurchaseType) { OnFrame(); });
  Purchases::Opened.Add(this, [this] {
    for (const Ref<VipPlan>& each : plans)
      if (each->product == chosen) Choose(*each);
  });
  StartAnimations();
}

void SubscriptionPopup::StartAnimations() {
  constexpr double gleamDistance = 1500;
  Tween::MoveLocalY(*crown, crown->LocalPosition().y + 20, 2)
      .With(Ease::InOutSine)
      .BackAndForth()
      .InRealTime();
  const double goal = gleam->LocalPosition().x + gleamDistance;
  Sequence(this)
      .Wait(4)
      .Append(Tween::MoveLocalX(*gleam, goal, 0.8).With(Ease::Linear))
      .Repeat()
      .InRealTime();
  SceneObject& button = buyBtn->Object();
  Sequence(this)
      .Wait(0.6)
      .Append(Tween::Scale(button, {1.04, 1.04}, 0.2).With(Ease::InOutSine))
      .Append(Tween::Scale(button, {1, 1}, 0.2).With(Ease::InOutSine))
      .Repeat()
      .InRealTime();
}

// Closes once the player is a member, whichever plan was bought. The button is gray without a network and
// while the store is closed; in the latter case a tap tries to open the store again.
void SubscriptionPopup::OnFrame() {
  if (!isOpen) return;
  if (SubscriptionsManager::IsVIP()) return ClosePopup();
  const bool sells = ServerTimeManager::IsTimeSynced() && Purchases::Instance()->IsOpen();
  buyBtn->Get<Image>()->grey = !sells;
}

void SubscriptionPopup::OpenPopup(bool independentUpdate, std::function<void()> onComplete) {
  Choose(*plans.front());
  noAds->SetActive(PurchaiseIAP::IsAdsEnabled());
  PopUp::OpenPopup(independentUpdate, std::move(onComplete));
}

void SubscriptionPopup::Choose(const VipPlan& plan) {
  chosen = plan.product;
  for (const Ref<VipPlan>& each : plans) each->Show(each->product == chosen);
  // The left-to-right mark keeps the price together in right-to-left languages.
  renewal->SetText(fmt::format(
      "{}: \u200E{}. {}", plan.name->Text(), plan.price->Text(),
      Localizations::GetTranslation("SUBRENEW", "Renews by itself until you cancel it in the store.")));
}

void VipInfoPopup::Describe(Type<VipInfoPopup>& type) {
  type.InheritFrom<OkPopup>();
  type.AddChildReferences<&VipInfoPopup::pieces, &VipInfoPopup::text>();
}

void VipInfoPopup::OnStart() {
  OkPopup::OnStart();
  for (std::size_t i = 0; i < pieces.size(); ++i)
    pieces[i]->clicked.Add(this, [this, i] {
      const AnyItem piece = FindProduct(PurchaseType::MonthlySubscription)->Items().at(i);
      if (const auto* texts = Localizations::GetOutfitTranslation(ItemOf(piece).name))
        text->SetText(texts->Description + ArmorBonusText(piece));
    });
}

}  // namespace quill

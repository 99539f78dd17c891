// Sells the membership, with a choice of three subscription periods.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/singleton.h"
#include "engine/ui/label.h"
#include "game/profile/catalogue/purchase_type.h"
#include "game/ui/panels/common_popups.h"

namespace quill {

class VipPlan final : public Component {
 public:
  static void Describe(Type<VipPlan>& type);

  PurchaseType product{};
  TextId period;
  Ref<Label> name, price;

  void Show(bool isChosen);

 private:
  Ref<SceneObject> highlight, tick;
};

class SubscriptionPopup final : public PopUp, public Singleton<SubscriptionPopup> {
 public:
  static void Describe(Type<SubscriptionPopup>& type);
  void OpenPopup(bool independentUpdate = true, std::function<void()> onComplete = {}) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void Choose(const VipPlan& plan);
  void StartAnimations();

  std::vector<Ref<VipPlan>> plans;
  Ref<Label> renewal;  // period, price and terms of renewal; must be exact
  Ref<Button> buyBtn, infoBtn, privacyBtn, termsBtn;
  Ref<SceneObject> noAds;  // a benefit that is listed only if the player still has ads
  Ref<SceneObject> crown, gleam;
  Ref<PopUp> vipInfo;
  PurchaseType chosen{};
};

// Shows the items that members get.
class VipInfoPopup final : public OkPopup {
 public:
  static void Describe(Type<VipInfoPopup>& type);
  void OnStart() override;

 private:
  std::vector<Ref<Button>> pieces;  // in the order of the product's items
  Ref<Label> text;                  // describes the item that was tapped last
};

}  // namespace quill

#include "game/screens/offers/shop_on_demand.h"

#include "engine/assets/assets.h"
#include "game/screens/rewards/ad_rewards_controller.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/common_popups.h"

namespace quill {

COMPONENT(ShopOnDemand);

void ShopOnDemand::OnStart() {
  PopupNoMoney::ShopRequested.Add(
      this, [this](bool isGold) { CreateShop([isGold] { PopupNoMoney::ShopRequested.Raise(isGold); }); });
  Purchases::PackRequested.Add(
      this, [this](PurchaseType pack) { CreateShop([pack] { Purchases::PackRequested.Raise(pack); }); });
}

void ShopOnDemand::CreateShop(std::function<void()> onCreated) {
  if (!shop) Start(Open(std::move(onCreated)));
}

Routine ShopOnDemand::Open(std::function<void()> onCreated) {
  shop = Assets::Instantiate("Offers"_template, {.parent = &Object()});
  Assets::Instantiate("ChestMenu"_template);
  AdRewardsController::CreateIfMissing();
  co_await NextFrame();  // waits until the shop has registered its listeners
  onCreated();
}

}  // namespace quill

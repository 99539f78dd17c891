#include "game/screens/offers/shop_on_demand.h"

#include "engine/assets/assets.h"
#include "game/ui/panels/common_popups.h"

namespace quill {

COMPONENT(ShopOnDemand);

void ShopOnDemand::OnStart() {
  PopupNoMoney::ShopWanted().Add(this, [this](bool isGold) {
    if (!shop) Start(&ShopOnDemand::Open, isGold);
  });
}

Routine ShopOnDemand::Open(bool isGold) {
  shop = Assets::Instantiate("Offers", {.parent = &Object()});
  Assets::Instantiate("ChestMenu");
  Assets::Instantiate("AdRewardMenu");
  co_await NextFrame();  // until it listens too
  PopupNoMoney::ShopWanted().Raise(isGold);
}

}  // namespace quill

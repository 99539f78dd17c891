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
  shop = Assets::Instantiate("Offers"_template, {.parent = &Object()});
  Assets::Instantiate("ChestMenu"_template);
  Assets::Instantiate("AdRewardMenu"_template);
  co_await NextFrame();  // until it listens too
  PopupNoMoney::ShopWanted().Raise(isGold);
}

}  // namespace quill

#include "game/screens/offers/map_offers.h"

#include <utility>

#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/screens/map/follow_path.h"
#include "game/screens/offers/no_ads_popup.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(MapOffers);

namespace {

struct FirstOffer {
  PurchaseType pack;
  Storage::Flag wasMade;
};

constexpr std::array firstOffers{FirstOffer{PurchaseType::PlasmaPack, Storage::Flag("IsFirstTimeDoom")},
                                 FirstOffer{PurchaseType::MagicPack, Storage::Flag("IsFirstTimeMagic")}};

}  // namespace

void MapOffers::OnStart() {
  if (PlayerProgress::Instance()) Start(&MapOffers::Show);
}

Routine MapOffers::Show() {
  co_await NextFrame();  // lets other popups open first
  if (std::exchange(FollowPath::mustOfferAdRemoval, false) && PurchaiseIAP::IsAdsEnabled()) {
    NoAdsPopup::Instance()->OpenPopup();
    UIManager::BlockEarlyTaps();
  }
  for (const FirstOffer& each : firstOffers) {
    while (!PopUp::IsNothingOpen()) co_await NextFrame();
    if (each.wasMade || !FindProduct(each.pack)->IsForSale()) continue;
    each.wasMade = true;
    Purchases::PackRequested.Raise(each.pack);
    UIManager::BlockEarlyTaps();
  }
}

}  // namespace quill

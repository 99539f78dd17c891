#include "game/screens/map/shop_invitation.h"

#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ShopInvitation);

void ShopInvitation::Describe(Type<ShopInvitation>& type) {
  type.Parts<&ShopInvitation::overlay, &ShopInvitation::hand, &ShopInvitation::friends,
             &ShopInvitation::speeches>();
}

void ShopInvitation::OnCreate() { overlay->clicked.Add(this, &ShopInvitation::ShowHost); }

// Nobody is -1. The shop itself knows who has been there.
int ShopInvitation::Host() const {
  const auto& tower = RemoteData::PrincessSettings;
  if (!PlayerProgress::HintOpenShop && PlayerProgress::Instance()->IsShopUnlocked()) return 0;
  if (!PlayerProgress::HintOpenSkills && PlayerProgress::Instance()->IsMageFree()) return 1;
  if (!PlayerProgress::HintOpenPets && PlayerProgress::PrincessSaved && !(tower && tower->UnlockPets))
    return 2;
  return -1;
}

void ShopInvitation::Begin(Button& shop) {
  constexpr int aboveDimming = 445;
  const int host = Host();
  if (host < 0) return;
  if (host == 0) AnalyticsEventsManager::ShowShopkeeperOnMap();
  shop.Get<Canvas>()->order = aboveDimming;
  overlay->Object().SetActive(true);
  hand->SetActive(true);
}

void ShopInvitation::ShowHost() {
  constexpr double darkening = 0.4, speechFade = 0.5, tapPause = 0.21;
  const int host = Host();
  UIManager::Instance()->DisableUI(tapPause);
  overlay->SetInteractable(false);
  hand->SetActive(false);
  friends[host]->SetActive(true);
  speeches[host]->SetActive(true);
  SoundManager::PlayOnce(AudioType::Pop_up);
  Tween::Fade(*overlay->Get<CanvasGroup>(), 1, darkening);
  Tween::Fade(*speeches[host]->Get<CanvasGroup>(), 1, speechFade).After(darkening);
}

}  // namespace quill

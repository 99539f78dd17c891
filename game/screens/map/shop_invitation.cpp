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
  type.Parts<&ShopInvitation::overlay, &ShopInvitation::hand, &ShopInvitation::friends>();
}

void ShopInvitation::OnCreate() { overlay->clicked.Add(this, &ShopInvitation::ShowHost); }

// The shop itself knows who has been there.
SceneObject* ShopInvitation::Host() const {
  const auto& tower = RemoteData::PrincessSettings;
  if (!PlayerProgress::HintOpenShop && PlayerProgress::Instance()->IsShopUnlocked()) return friends[0].Get();
  if (!PlayerProgress::HintOpenSkills && PlayerProgress::Instance()->IsMageFree()) return friends[1].Get();
  if (!PlayerProgress::HintOpenPets && PlayerProgress::PrincessSaved && !(tower && tower->UnlockPets))
    return friends[2].Get();
  return nullptr;
}

void ShopInvitation::Begin(Button& shop) {
  constexpr int aboveDimming = 445;
  const SceneObject* host = Host();
  if (!host) return;
  if (host == friends[0]) AnalyticsEventsManager::ShowShopkeeperOnMap();
  shop.Get<Canvas>()->order = aboveDimming;
  overlay->Object().SetActive(true);
  hand->SetActive(true);
}

void ShopInvitation::ShowHost() {
  constexpr double darkening = 0.4, tapPause = 0.21;
  UIManager::Instance()->DisableUI(tapPause);
  overlay->SetInteractable(false);
  hand->SetActive(false);
  Host()->SetActive(true);
  SoundManager::PlayOnce(AudioType::Pop_up);
  Tween::Fade(*overlay->Get<CanvasGroup>(), 1, darkening);
}

}  // namespace quill

#include "game/screens/map/shop_invitation.h"

#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ShopInvitation);

void ShopInvitation::Describe(Type<ShopInvitation>& type) {
  type.AddChildReferences<&ShopInvitation::overlay, &ShopInvitation::hand, &ShopInvitation::friends,
                          &ShopInvitation::speeches>();
}

void ShopInvitation::OnCreate() { overlay->clicked.Add(this, &ShopInvitation::ShowRescuedCharacter); }

bool ShopInvitation::TryStart(Button& shop) {
  constexpr int aboveDimming = 445;
  const auto host = PlayerProgress::Instance()->CharacterToIntroduce();
  if (!host) return false;
  if (host == 0) AnalyticsEventsManager::ShowShopkeeperOnMap();
  shop.Get<Canvas>()->order = aboveDimming;
  overlay->Object().SetActive(true);
  hand->SetActive(true);
  return true;
}

void ShopInvitation::ShowRescuedCharacter() {
  constexpr double darkening = 0.4, speechFade = 0.5;
  const int host = PlayerProgress::Instance()->CharacterToIntroduce().value();
  UIManager::DisableUI();
  overlay->SetInteractable(false);
  hand->SetActive(false);
  friends[host]->SetActive(true);
  speeches[host]->SetActive(true);
  SoundManager::PlayOnce("Pop_up"_sound);
  Tween::Fade(*overlay->GetInChildren<CanvasGroup>(), 1, darkening);
  Tween::Fade(*speeches[host]->Get<CanvasGroup>(), 1, speechFade).After(darkening);
}

}  // namespace quill

#include "game/screens/rewards/gift_sign.h"

#include "engine/object/fields.h"
#include "game/screens/rewards/ad_reward_popup.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(GiftSign);

void GiftSign::Describe(Type<GiftSign>& type) {
  type.AddChildReferences<&GiftSign::adsBtn, &GiftSign::newAdsBtn, &GiftSign::title>();
}

void GiftSign::OnStart() {
  adsBtn->SetActive(!AdRewardPopup::IsGiftSequenceEnabled());
  newAdsBtn->Object().SetActive(AdRewardPopup::IsGiftSequenceEnabled());
  newAdsBtn->clicked.Add(this, [] { AdRewardPopup::Instance()->OpenPopup(); });
  UIManager::resetTimer.Add(this, &GiftSign::Offer);
}

void GiftSign::OnFrame() {
  if (!newAdsBtn->Object().ActiveSelf() || !UIManager::IsTimerActive()) return;
  newAdsBtn->SetInteractable(false);
  UIManager::UpdateTimer({title});
}

void GiftSign::Offer() {
  newAdsBtn->SetInteractable(true);
  Localizations::GetTranslation("FREEGIFT", "Free gift!", title.Get());
}

}  // namespace quill

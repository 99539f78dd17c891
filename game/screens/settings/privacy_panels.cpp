#include "game/screens/settings/privacy_panels.h"

#include "engine/assets/assets.h"
#include "engine/device/device.h"
#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/ui/frame.h"
#include "game/screens/settings/settings_controller.h"
#include "game/services/start/consent.h"
#include "game/services/start/strings.h"

namespace quill {

namespace {

// Shows a service's current setting.
void Show(const Ref<Toggle>& toggle, const Status_Scene::Switch& service) {
  toggle->SetOn(service.IsAllowed());
}

// Shows a service as off until the player has answered, since consent must not be preselected.
void ShowAnswer(const Ref<Toggle>& toggle, const Status_Scene::Switch& service) {
  toggle->SetOn(service.IsAnswered() && service.IsAllowed());
}

void OpenLinkOnClick(Component& owner, const Ref<Button>& button, const char* link) {
  button->clicked.Add(&owner, [link] { Device::OpenLink(link); });
}

}  // namespace

COMPONENT(GDPR);
COMPONENT(InterestAdsController);

void GDPR::Describe(Type<GDPR>& type) {
  type.AddFields<&GDPR::yesBtn, &GDPR::noBtn, &GDPR::submitBtn, &GDPR::privacyBtn, &GDPR::partnerBtn,
                 &GDPR::termsBtn, &GDPR::toggle_Analytics, &GDPR::toggle_GPGS, &GDPR::toggle_Ads,
                 &GDPR::toggle_PartnerAds>();
}

void GDPR::AskForConsent(std::function<void()> answered) {
  SceneObject* panel = Assets::Instantiate("ConsentPanel"_template);
  if (!panel) return answered();
  World::KeepAcrossScenes(*panel);
  panel->Get<GDPR>()->answered = std::move(answered);
}

void GDPR::OnStart() {
  ShowAnswer(toggle_Analytics, Status_Scene::Analytics);
  ShowAnswer(toggle_GPGS, Status_Scene::GPGS);
  ShowAnswer(toggle_Ads, Status_Scene::Ads);
  ShowAnswer(toggle_PartnerAds, Status_Scene::PartnerAds);
  OpenLinkOnClick(*this, privacyBtn, Strings::PrivacyPolicyLink);
  OpenLinkOnClick(*this, partnerBtn, Strings::FacebookPrivacyLink);
  OpenLinkOnClick(*this, termsBtn, Strings::TermsOfUse);
  yesBtn->clicked.Add(this, [this] { AnswerAll(true); });
  noBtn->clicked.Add(this, [this] { AnswerAll(false); });
  submitBtn->clicked.Add(this, &GDPR::SubmitButton);
}

// Stores an answer to every question. Otherwise the next form would show a "no" that the player never gave.
void GDPR::AnswerAll(bool allowed) {
  for (const auto& service :
       {Status_Scene::Analytics, Status_Scene::GPGS, Status_Scene::Ads, Status_Scene::PartnerAds})
    service.Set(allowed);
  Close();
}

void GDPR::SubmitButton() {
  Status_Scene::Analytics.Set(toggle_Analytics->IsOn());
  Status_Scene::GPGS.Set(toggle_GPGS->IsOn());
  Status_Scene::Ads.Set(toggle_Ads->IsOn());
  Status_Scene::PartnerAds.Set(toggle_PartnerAds->IsOn());
  Close();
}

void GDPR::Close() {
  Object().Destroy();
  if (answered) std::exchange(answered, nullptr)();
}

void InterestAdsController::Describe(Type<InterestAdsController>& type) {
  type.AddFields<&InterestAdsController::privacyBtn, &InterestAdsController::fbOptOutBtn,
                 &InterestAdsController::submitBtn, &InterestAdsController::GDPRBtn,
                 &InterestAdsController::toggle_Analytics, &InterestAdsController::toggle_Ads,
                 &InterestAdsController::toggle_PartnerAds>();
}

void InterestAdsController::OnStart() {
  Show(toggle_Analytics, Status_Scene::Analytics);
  Show(toggle_Ads, Status_Scene::Ads);
  Show(toggle_PartnerAds, Status_Scene::PartnerAds);
  OpenLinkOnClick(*this, privacyBtn, Strings::PrivacyPolicyLink);
  OpenLinkOnClick(*this, fbOptOutBtn, Strings::FacebookPrivacyLink);
  GDPRBtn->clicked.Add(this, [] {
    if (GDPRGoogleNative* consent = GDPRGoogleNative::Instance()) consent->ShowGDPR();
  });
  submitBtn->clicked.Add(this, &InterestAdsController::Submit);

  // Where the law requires the consent form, it replaces the switches.
  needsConsentForm = Consent::Status() != ConsentStatus::NotRequired;
  GDPRBtn->Object().SetActive(needsConsentForm);
  if (!needsConsentForm) return;
  for (Component* each : std::initializer_list<Component*>{toggle_Analytics.Get(), toggle_Ads.Get(),
                                                           toggle_PartnerAds.Get(), fbOptOutBtn.Get()})
    each->Object().SetActive(false);
}

void InterestAdsController::Submit() {
  if (!needsConsentForm) {
    Status_Scene::Analytics.Set(toggle_Analytics->IsOn());
    Status_Scene::Ads.Set(toggle_Ads->IsOn());
    Status_Scene::PartnerAds.Set(toggle_PartnerAds->IsOn());
  }
  if (SettingsController* settings = SettingsController::Instance()) settings->ReturnFrom(Object());
}

}  // namespace quill

// Panels on which players choose what they allow: the form before the first start, and the panel in the
// settings.
#pragma once

#include "engine/ui/controls.h"

namespace quill {

// The form of the consent service. It destroys itself after the answer. See Consent::SetFormScreen.
class GDPR final : public Component {
 public:
  static void Describe(Type<GDPR>& type);
  static void AskForConsent(std::function<void()> answered);

  void OnStart() override;

 private:
  void AnswerAll(bool allowed);
  void SubmitButton();
  void Close();

  Ref<Button> yesBtn, noBtn, submitBtn, privacyBtn, partnerBtn, termsBtn;
  Ref<Toggle> toggle_Analytics, toggle_GPGS, toggle_Ads, toggle_PartnerAds;
  std::function<void()> answered;
};

// The panel in the settings where players allow or forbid analytics and personalized ads.
class InterestAdsController final : public Component {
 public:
  static void Describe(Type<InterestAdsController>& type);
  void OnStart() override;

 private:
  void Submit();

  Ref<Button> privacyBtn, fbOptOutBtn, submitBtn, GDPRBtn;
  Ref<Toggle> toggle_Analytics, toggle_Ads, toggle_PartnerAds;
  bool needsConsentForm = false;  // a consent form replaces the switches
};

}  // namespace quill

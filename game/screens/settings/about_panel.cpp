#include "game/screens/settings/about_panel.h"

#include "engine/device/device.h"
#include "engine/object/fields.h"
#include "engine/ui/frame.h"
#include "game/screens/settings/settings_controller.h"
#include "game/screens/settings/social_page.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/start/google_manager.h"
#include "game/services/start/strings.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(AboutPanel);

void AboutPanel::Describe(Type<AboutPanel>& type) {
  using Panel = AboutPanel;
  type.AddChildReferences<&Panel::closeBtn, &Panel::ourGamesBtn, &Panel::rateUsBtn, &Panel::privacyBtn,
                          &Panel::versionNumberText, &Panel::bundleVersionText>();
}

void AboutPanel::OnStart() {
  const Device::Facts& facts = Device::GetFacts();
  Localizations::GetTranslation("00000032", "Version: {0}", versionNumberText.Get(), true, false,
                                facts.versionName);
  Localizations::GetTranslation("00000033", "Version Code: {0}", bundleVersionText.Get(), true, false,
                                std::to_string(facts.versionCode));
  closeBtn->clicked.Add(this, [this] { SettingsController::Instance()->ReturnFrom(Object()); });
  ourGamesBtn->clicked.Add(this, [] { Device::OpenLink(Strings::OurGamesLink); });
  privacyBtn->clicked.Add(this, [] { Device::OpenLink(Strings::PrivacyPolicyLink); });
  rateUsBtn->clicked.Add(this, [] {
    AnalyticsEventsManager::RateUsInfo();
    GoogleManager::RateUs();
  });
  for (const SocialPage* each : Object().GetAllInChildren<SocialPage>(true))
    each->Get<Button>()->clicked.Add(this, [] { AnalyticsEventsManager::AboutUsClicked(); });
}

}  // namespace quill

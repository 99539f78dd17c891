#include "game/screens/settings/settings_controller.h"

#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "game/play/player/player_aim.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/subscriptions_manager.h"
#include "game/screens/settings/languages_controller.h"
#include "game/services/phone/play_cloud_data_manager.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/start/consent.h"
#include "game/services/start/google_manager.h"
#include "game/services/start/permissions_manager.h"
#include "game/services/start/strings.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(SettingsController);

void SettingsController::Describe(Type<SettingsController>& type) {
  type.InheritFrom<PopUp>();
  using Settings = SettingsController;
  type.AddFields<&Settings::settingsBtn>();
  type.AddChildReferences<
      &Settings::musicBtn, &Settings::soundBtn, &Settings::aimAssistBtn, &Settings::fpsBtn,
      &Settings::remindersBtn, &Settings::memberBtn, &Settings::signInBtn, &Settings::cloudBtn,
      &Settings::rateUsBtn, &Settings::interestAdsBtn, &Settings::languageBtn, &Settings::aboutBtn,
      &Settings::aboutPanel, &Settings::cloudPanel, &Settings::preferencesPanel, &Settings::languagesPanel,
      &Settings::settingsContentBtn, &Settings::savingNote, &Settings::moreGamesContentBtn,
      &Settings::settingsContent, &Settings::moreGamesContent, &Settings::qyxGames>();
}

void SettingsController::OnStart() {
  settingsBtn->clicked.Add(this, [this] { OpenPopup(); });
  ConnectSwitches();
  memberBtn->clicked.Add(this, [] { Device::OpenLink(Strings::Subscription_Link); });
  Purchases::Bought.Add(this, [this](PurchaseType) { Setup(); });
  signInBtn->clicked.Add(this, [this] { Start(&SettingsController::SignIn); });
  cloudBtn->clicked.Add(this, [this] { ShowPanel(*cloudPanel); });
  rateUsBtn->clicked.Add(this, [] {
    AnalyticsEventsManager::RateUsSettings();
    GoogleManager::RateUs();
  });
  interestAdsBtn->clicked.Add(this, [this] { ShowPanel(*preferencesPanel); });
  languageBtn->clicked.Add(this, [this] { ShowPanel(*languagesPanel); });
  aboutBtn->clicked.Add(this, [this] {
    AnalyticsEventsManager::AboutUsOpen();
    ShowPanel(*aboutPanel);
  });
  moreGamesContentBtn->clicked.Add(this, [this] { Switch(*settingsContent, *moreGamesContent); });
  settingsContentBtn->clicked.Add(this, [this] { Switch(*moreGamesContent, *settingsContent); });
  for (std::size_t i = 0; i < qyxGames.size(); ++i)
    qyxGames[i]->clicked.Add(this, [link = Strings::SettingsGames.at(i)] { Device::OpenLink(link); });
  if (LanguagesController::TakeLanguageChange()) OpenLanguagesPanel();
}

void SettingsController::Setup() {
  const SoundManager* sounds = SoundManager::Instance();
  musicBtn->SetOn(!sounds || sounds->canPlayMusic);
  soundBtn->SetOn(!sounds || sounds->canPlaySoundFX);
  aimAssistBtn->SetOn(!PlayerAim::isPathOff);
  fpsBtn->SetOn(MoneyUIManager::showsFps);
  const auto& reminders = RemoteData::NotificationSettings;
  remindersBtn->Object().SetActive(reminders && reminders->NotificationsEnabled);
  remindersBtn->SetOn(PermissionsManager::notificationsEnabled);
  memberBtn->Object().SetActive(SubscriptionsManager::IsVIP());
  savingNote->SetActive(!AreFilesPersistent());
  ShowAccountButton();
}

void SettingsController::ShowAccountButton() {
  signInBtn->Object().SetActive(!PlayCloudDataManager::IsAuthenticated());
  cloudBtn->Object().SetActive(PlayCloudDataManager::IsAuthenticated());
}

void SettingsController::ConnectSwitches() {
  musicBtn->clicked.Add(this, [this] {
    SoundManager& sounds = *SoundManager::Instance();
    musicBtn->IsOn() ? sounds.PlayMusic() : sounds.StopMusic();
  });
  soundBtn->clicked.Add(this, [this] {
    SoundManager& sounds = *SoundManager::Instance();
    soundBtn->IsOn() ? sounds.PlaySoundFX() : sounds.StopSoundFX();
    if (soundBtn->IsOn()) SoundManager::PlayClick();
  });
  aimAssistBtn->clicked.Add(this, [this] { PlayerAim::isPathOff = !aimAssistBtn->IsOn(); });
  fpsBtn->clicked.Add(this, [this] {
    MoneyUIManager::showsFps = fpsBtn->IsOn();
    MoneyUIManager::Instance()->SetFps(fpsBtn->IsOn());
  });
  remindersBtn->clicked.Add(this, &SettingsController::SwitchReminders);
}

// On newer devices, turning reminders on needs the system's permission. The system asks the player only the
// first time, and repeats that answer later.
void SettingsController::SwitchReminders() {
  if (!remindersBtn->IsOn() || !PermissionsManager::DoesDeviceAsk()) {
    PermissionsManager::notificationsEnabled = remindersBtn->IsOn();
    return;
  }
  PermissionsManager::AskForNotificationsPermission([self = Ref(this)] {
    if (self) self->remindersBtn->SetOn(PermissionsManager::notificationsEnabled);
  });
}

Routine SettingsController::SignIn() {
  signInBtn->SetInteractable(false);
  const Completion<> signingIn = PlayCloudDataManager::ManualAuthentication();
  const bool isSignedIn = co_await signingIn;
  signInBtn->SetInteractable(true);
  ShowAccountButton();
  if (isSignedIn) Status_Scene::GPGS.Set(true);  // sign in automatically from now on
}

// --- Opening and closing

void SettingsController::OpenPopup(bool independentUpdate, std::function<void()> onComplete) {
  Setup();
  MoneyUIManager::ShowButtons(false, false);
  PopUp::OpenPopup(independentUpdate, std::move(onComplete));
}

void SettingsController::ClosePopup(bool independentUpdate, std::function<void()> onComplete) {
  PopUp::ClosePopup(independentUpdate, [this, onComplete = std::move(onComplete)] {
    moreGamesContent->Object().SetActive(false);
    settingsContent->Object().SetActive(true);
    settingsContent->SetAlpha(1);
    settingsContent->interactable = true;
    if (onComplete) onComplete();
  });
  MoneyUIManager::ShowButtons(true, false);
}

void SettingsController::ShowPanel(SceneObject& panel) {
  UIManager::DisableUI();  // a second tap must not open a link on the new panel
  UIEffects::PanelCloseTransition(*background);
  UIEffects::PanelOpenTransition(panel);
}

void SettingsController::ReturnFrom(SceneObject& panel) {
  ShowAccountButton();  // the player may have signed out
  UIEffects::PanelCloseTransition(panel);
  UIEffects::PanelOpenTransition(*background);
}

void SettingsController::OpenLanguagesPanel() {
  OpenPopup();
  Tween::KillAll(*background);
  background->SetActive(false);
  UIEffects::PanelOpenTransition(*languagesPanel);
}

void SettingsController::Switch(CanvasGroup& from, CanvasGroup& to) {
  UIManager::DisableUI();
  UIEffects::PanelCloseTransition(from.Object());
  UIEffects::PanelOpenTransition(to.Object());
}

}  // namespace quill

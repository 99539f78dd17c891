#include "game/screens/settings/settings_controller.h"

#include "engine/device/device.h"
#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "game/profile/save/storage.h"
#include "game/screens/settings/languages_controller.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/start/google_manager.h"
#include "game/services/start/strings.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(SettingsController);

namespace {

constexpr Storage::Flag isAimOff{"IsAimOff"}, fpsCounter{"FPSCounter"};

}  // namespace

void SettingsController::Describe(Type<SettingsController>& type) {
  type.Inherit<PopUp>();
  type.Field("settingsBtn", &SettingsController::settingsBtn);
  type.Field("settingsPanel", &SettingsController::settingsPanel);
  type.Field("musicBtn", &SettingsController::musicBtn);
  type.Field("soundBtn", &SettingsController::soundBtn);
  type.Field("aimAssistBtn", &SettingsController::aimAssistBtn);
  type.Field("fpsBtn", &SettingsController::fpsBtn);
  type.Field("rateUsBtn", &SettingsController::rateUsBtn);
  type.Field("interestAdsBtn", &SettingsController::interestAdsBtn);
  type.Field("languageBtn", &SettingsController::languageBtn);
  type.Field("preferencesPanel", &SettingsController::preferencesPanel);
  type.Field("languagesPanel", &SettingsController::languagesPanel);
  type.Field("settingsContentBtn", &SettingsController::settingsContentBtn);
  type.Field("moreGamesContentBtn", &SettingsController::moreGamesContentBtn);
  type.Field("settingsContent", &SettingsController::settingsContent);
  type.Field("moreGamesContent", &SettingsController::moreGamesContent);
  type.Field("qyxGames", &SettingsController::qyxGames);
}

void SettingsController::OnStart() {
  settingsBtn->clicked.Add(this, [this] {
    SoundManager::PlayClick();
    OpenPopup();
  });
  ConnectSwitches();
  rateUsBtn->clicked.Add(this, [] {
    AnalyticsEventsManager::RateUsSettings();
    GoogleManager::RateUs();
  });
  interestAdsBtn->clicked.Add(this, [this] { ShowPanel(*preferencesPanel); });
  languageBtn->clicked.Add(this, [this] { ShowPanel(*languagesPanel); });
  moreGamesContentBtn->clicked.Add(this, [this] { Switch(*settingsContent, *moreGamesContent); });
  settingsContentBtn->clicked.Add(this, [this] { Switch(*moreGamesContent, *settingsContent); });
  for (std::size_t i = 0; i < qyxGames.size(); ++i)
    qyxGames[i]->clicked.Add(this, [link = Strings::SettingsGames.at(i)] {
      SoundManager::PlayClick();
      Device::OpenLink(link);
    });
  if (LanguagesController::TakeJustChanged()) OpenWithLanguages();
}

void SettingsController::Setup() {
  const SoundManager* sounds = SoundManager::Instance();
  musicBtn->SetOn(!sounds || sounds->canPlayMusic);
  soundBtn->SetOn(!sounds || sounds->canPlaySoundFX);
  aimAssistBtn->SetOn(!isAimOff);
  fpsBtn->SetOn(fpsCounter);
}

void SettingsController::ConnectSwitches() {
  musicBtn->clicked.Add(this, [this] {
    SoundManager::PlayClick();
    SoundManager& sounds = *SoundManager::Instance();
    musicBtn->IsOn() ? sounds.PlayMusic() : sounds.StopMusic();
  });
  soundBtn->clicked.Add(this, [this] {
    SoundManager& sounds = *SoundManager::Instance();
    soundBtn->IsOn() ? sounds.PlaySoundFX() : sounds.StopSoundFX();
    SoundManager::PlayClick();  // heard only now that sounds are on
  });
  aimAssistBtn->clicked.Add(this, [this] {
    SoundManager::PlayClick();
    isAimOff = !aimAssistBtn->IsOn();
  });
  fpsBtn->clicked.Add(this, [this] {
    SoundManager::PlayClick();
    fpsCounter = fpsBtn->IsOn();
    MoneyUIManager::Instance()->SetFps(fpsBtn->IsOn());
  });
}

// --- Coming and going

void SettingsController::OpenPopup(bool independentUpdate, std::function<void()> onComplete) {
  Setup();
  UIManager::HideMenu();
  MoneyUIManager::Instance()->ShowButtons(false, false);
  settingsPanel->interactable = true;
  PopUp::OpenPopup(independentUpdate, std::move(onComplete));
}

void SettingsController::ClosePopup(bool independentUpdate, std::function<void()> onComplete) {
  SoundManager::PlayClick();
  PopUp::ClosePopup(independentUpdate, [this, onComplete = std::move(onComplete)] {
    moreGamesContent->Object().SetActive(false);
    settingsContent->Object().SetActive(true);
    settingsContent->SetAlpha(1);
    if (onComplete) onComplete();
  });
  UIManager::ShowMenu();
  MoneyUIManager::Instance()->ShowButtons(true, false);
}

void SettingsController::ShowPanel(SceneObject& panel) {
  SoundManager::PlayClick();
  settingsPanel->interactable = false;
  UIEffects::PanelCloseTransition(settingsPanel->Object());
  UIEffects::PanelOpenTransition(panel);
}

void SettingsController::OpenWithLanguages() {
  OpenPopup();
  Tween::KillAll(settingsPanel->Object());
  settingsPanel->Object().SetActive(false);
  UIEffects::PanelOpenTransition(*languagesPanel);
}

void SettingsController::Switch(CanvasGroup& from, CanvasGroup& to) {
  SoundManager::PlayClick();
  from.interactable = false;
  UIEffects::PanelCloseTransition(from.Object());
  to.interactable = true;
  UIEffects::PanelOpenTransition(to.Object());
}

}  // namespace quill

// The settings: switches for sound, display and reminders, and links to languages, privacy, the account, the
// store and our other games.
#pragma once

#include "engine/object/singleton.h"
#include "engine/time/routine.h"
#include "engine/ui/controls.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class SettingsController final : public PopUp, public Singleton<SettingsController> {
 public:
  static void Describe(Type<SettingsController>& type);

  void OpenPopup(bool independentUpdate = true, std::function<void()> onComplete = {}) override;
  void ClosePopup(bool independentUpdate = true, std::function<void()> onComplete = {}) override;

  void ReturnFrom(SceneObject& panel);

  void OnStart() override;

 private:
  void Setup();
  void ShowAccountButton();
  void ConnectSwitches();
  void SwitchReminders();
  Routine SignIn();
  // Opens another panel in place of this one. That panel calls `ReturnFrom` when it closes.
  void ShowPanel(SceneObject& panel);
  void OpenLanguagesPanel();
  void Switch(CanvasGroup& from, CanvasGroup& to);

  Ref<Button> settingsBtn;  // opens the settings from the menu
  Ref<Toggle> musicBtn, soundBtn, aimAssistBtn, fpsBtn, remindersBtn;
  Ref<Button> memberBtn, signInBtn, cloudBtn, rateUsBtn, interestAdsBtn, languageBtn, aboutBtn;
  Ref<SceneObject> preferencesPanel, languagesPanel, aboutPanel, cloudPanel;
  Ref<SceneObject> savingNote;  // shown if this device may lose the player's progress
  Ref<Button> settingsContentBtn, moreGamesContentBtn;
  Ref<CanvasGroup> settingsContent, moreGamesContent;
  std::vector<Ref<Button>> qyxGames;
};

}  // namespace quill

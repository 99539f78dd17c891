// The account page of the settings, which saves the game to the cloud or loads it from there.
// `SettingsController` signs the player in.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/label.h"

namespace quill {

class GooglePlaySaveLoad final : public Component {
 public:
  static void Describe(Type<GooglePlaySaveLoad>& type);
  void OnStart() override;
  void OnEnable() override;

 private:
  void LogOut();
  Routine Save();
  Routine Load();
  void ToggleButtons(bool on);
  void Say(std::string_view id);

  Ref<Button> closeBtn, signOutBtn, saveBtn, loadBtn;
  Ref<Label> text;
};

}  // namespace quill

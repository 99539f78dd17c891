#include "game/screens/settings/google_play_save_load.h"

#include "engine/time/clock.h"
#include "game/profile/save/storage.h"
#include "game/screens/settings/save_photo.h"
#include "game/screens/settings/saved_game.h"
#include "game/screens/settings/settings_controller.h"
#include "game/services/start/consent.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(GooglePlaySaveLoad);

namespace {

constexpr double longestWait = 10;  // seconds

}  // namespace

void GooglePlaySaveLoad::Describe(Type<GooglePlaySaveLoad>& type) {
  using Self = GooglePlaySaveLoad;
  type.AddChildReferences<&Self::closeBtn, &Self::signOutBtn, &Self::saveBtn, &Self::loadBtn, &Self::text>();
}

void GooglePlaySaveLoad::OnStart() {
  closeBtn->clicked.Add(this, [this] { SettingsController::Instance()->ReturnFrom(Object()); });
  signOutBtn->clicked.Add(this, &GooglePlaySaveLoad::LogOut);
  saveBtn->clicked.Add(this, [this] { Start(&GooglePlaySaveLoad::Save); });
  loadBtn->clicked.Add(this, [this] { Start(&GooglePlaySaveLoad::Load); });
}

// Removes an old error message.
void GooglePlaySaveLoad::OnEnable() {
  ToggleButtons(true);
  Say("CLOUDCPY");
}

void GooglePlaySaveLoad::LogOut() {
  PlayCloudDataManager::SignOut();
  Status_Scene::GPGS.Set(false);  // turns off automatic sign-in, too
  SettingsController::Instance()->ReturnFrom(Object());
}

Routine GooglePlaySaveLoad::Save() {
  ToggleButtons(false);
  const Completion<> saving = PlayCloudDataManager::TrySaveToCloud(Storage::GetSavedData());
  const std::function<bool()> isOver = [saving, latest = Time::RealNow() + longestWait] {
    return saving.HasEnded() || Time::RealNow() >= latest;
  };
  co_await Until(isOver);
  ToggleButtons(true);
  if (!saving.HasEnded() || !co_await saving) co_return Say("ERROROCC");
  UIEffects::PanelCloseTransition(Object());
  SettingsController::Instance()->ClosePopup();
  if (ScreenShotCameraUI* photo = ScreenShotCameraUI::Instance()) photo->TakePicture();
}

Routine GooglePlaySaveLoad::Load() {
  ToggleButtons(false);
  const Completion<PlayCloudDataManager::LoadedSave> load =
      PlayCloudDataManager::LoadFromCloud(longestWait, true);
  const PlayCloudDataManager::LoadedSave cloud = co_await load;
  ToggleButtons(true);
  if (SavedGame::ContinueWith(cloud)) co_return ScenesLoader::RestartScene(true);
  if (cloud.save.empty()) Say("ERROROCC");
}

void GooglePlaySaveLoad::ToggleButtons(bool on) {
  for (const Ref<Button>& each : {closeBtn, signOutBtn, saveBtn, loadBtn}) each->SetInteractable(on);
}

void GooglePlaySaveLoad::Say(std::string_view id) {
  Localizations::GetTranslation(id, "", text.Get(), false);
}

}  // namespace quill

#include "game/screens/settings/cloud_popups.h"

#include "engine/device/device.h"
#include "engine/object/fields.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/settings/saved_game.h"
#include "game/services/phone/play_cloud_data_manager.h"
#include "game/services/start/strings.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(ChooseSavedGameCanvas);
COMPONENT(SavedGamesPopup);
COMPONENT(NewVersionAvailablePopup);
COMPONENT(DisconnectionPopup);
COMPONENT(LateCloudSave);

using PlayCloudDataManager::questions;

void CloudPopup::Describe(Type<CloudPopup>& type) { type.AddChildReferences<&CloudPopup::background>(); }

// Both the menu and the player may have asked for the save in the cloud. They then share the open popup and
// its answer.
Completion<> CloudPopup::Ask(SceneObject& panel) {
  if (answer) return *answer;
  background->SetActive(true);
  UIEffects::PanelOpenTransition(panel);
  UIManager::BlockEarlyTaps();
  return answer.emplace();
}

void CloudPopup::Answer(SceneObject& panel, bool yes) {
  if (!answer) return;
  std::exchange(answer, std::nullopt)->Complete(yes);
  UIEffects::PanelCloseTransition(panel, {.speed = 2, .onComplete = [self = Ref(this)] {
                                            if (self) self->background->SetActive(false);
                                          }});
}

// --- ChooseSavedGameCanvas

void ChooseSavedGameCanvas::Side::Describe(Type<Side>& type) {
  type.AddFields<&Side::button, &Side::frame, &Side::glow, &Side::picture, &Side::clock, &Side::time,
                 &Side::bin, &Side::overlay>();
}

void ChooseSavedGameCanvas::Describe(Type<ChooseSavedGameCanvas>& type) {
  using Self = ChooseSavedGameCanvas;
  type.InheritFrom<CloudPopup>();
  type.AddChildReferences<&Self::content, &Self::contentUI1, &Self::confirmUI1, &Self::yesBtn, &Self::noBtn,
                          &Self::cancelBtn>();
  type.AddFields<&Self::current, &Self::old>();
}

void ChooseSavedGameCanvas::OnCreate() {
  questions.whichGame = [this](double cloudSeconds) { return OpenPopup(cloudSeconds); };
  current.button->clicked.Add(this, [this] { SelectSave(false); });
  old.button->clicked.Add(this, [this] { SelectSave(true); });
  noBtn->clicked.Add(this, [this] { SelectSave({}); });
  cancelBtn->clicked.Add(this, [this] { SelectSave({}); });
  yesBtn->clicked.Add(this, [this] { Answer(*content, isCloudSelected.value_or(false)); });
}

void ChooseSavedGameCanvas::OnDestroy() { questions.whichGame = {}; }

Completion<> ChooseSavedGameCanvas::OpenPopup(double cloudSeconds) {
  SelectSave({});
  ShowPlaytime(current, PlayerProgress::Instance()->GetTotalPlaytime());
  ShowPlaytime(old, cloudSeconds);
  return Ask(*content);
}

void ChooseSavedGameCanvas::ShowPlaytime(const Side& side, double seconds) {
  const int minutes = static_cast<int>(seconds / 60);
  const std::string time = fmt::format("<br>{}d {}h {}m", minutes / 1440, minutes / 60 % 24, minutes % 60);
  Localizations::GetTranslation("00000157", "Played{0}", side.time.Get(), true, false, time);
}

void ChooseSavedGameCanvas::SelectSave(std::optional<bool> isCloud) {
  using enum HighlightType;
  isCloudSelected = isCloud;
  // This button fills the screen behind the panel. It is disabled while no save is selected, so that a tap
  // beside the panel plays no click sound.
  cancelBtn->SetInteractable(isCloud.has_value());
  Highlight(current, !isCloud ? blue : *isCloud ? red : green);
  Highlight(old, !isCloud ? blue : *isCloud ? green : red);
  confirmUI1->SetActive(isCloud.has_value());
  contentUI1->SetActive(!isCloud);
}

void ChooseSavedGameCanvas::Highlight(const Side& side, HighlightType type) {
  constexpr const char* frames[] = {"green", "grey", "blue"};
  constexpr const char* glows[] = {"green", "pink", "sky"};
  const int color = static_cast<int>(type);
  side.frame->sprite = Sprites::Find(fmt::format("ui/controls/button-big-{}", frames[color]));
  side.glow->sprite = Sprites::Find(fmt::format("ui/controls/picture-{}", glows[color]));
  const bool isDropped = type == HighlightType::red;
  const Color shade{1, 1, 1, isDropped ? 0.5f : 1};
  side.picture->SetColor(shade);
  side.clock->SetColor(shade);
  side.time->SetColor(shade);
  side.bin->SetActive(isDropped);
  side.overlay->SetActive(isDropped);
}

// --- SavedGamesPopup

void SavedGamesPopup::Describe(Type<SavedGamesPopup>& type) {
  using Self = SavedGamesPopup;
  type.InheritFrom<CloudPopup>();
  type.AddChildReferences<&Self::panel1, &Self::panel2, &Self::downloadProgressBtn, &Self::newGameBtn,
                          &Self::confirmNewGameBtn, &Self::backBtn>();
}

void SavedGamesPopup::OnCreate() {
  questions.fetchOldGame = [this] { return Ask(*panel1); };
  downloadProgressBtn->clicked.Add(this, [this] { Answer(*panel1, true); });
  newGameBtn->clicked.Add(this, [this] { Turn(true); });
  backBtn->clicked.Add(this, [this] { Turn(false); });
  confirmNewGameBtn->clicked.Add(this, [this] { Answer(*panel2, false); });
}

void SavedGamesPopup::OnDestroy() { questions.fetchOldGame = {}; }

void SavedGamesPopup::Turn(bool toConfirmation) {
  UIEffects::PanelCloseTransition(toConfirmation ? *panel1 : *panel2, {.speed = 2});
  UIEffects::PanelOpenTransition(toConfirmation ? *panel2 : *panel1, {.speed = 2});
}

// --- NewVersionAvailablePopup

void NewVersionAvailablePopup::Describe(Type<NewVersionAvailablePopup>& type) {
  using Self = NewVersionAvailablePopup;
  type.InheritFrom<CloudPopup>();
  type.AddChildReferences<&Self::content, &Self::initialElements, &Self::confirmationElements, &Self::yesBtn,
                          &Self::noBtn, &Self::confirmNoBtn, &Self::backBtn>();
}

void NewVersionAvailablePopup::OnCreate() {
  questions.updateFirst = [this] {
    Turn(false);
    return Ask(*content);
  };
  yesBtn->clicked.Add(this, [] { Device::OpenLink(Strings::AndroidRateUsLink); });
  noBtn->clicked.Add(this, [this] { Turn(true); });
  backBtn->clicked.Add(this, [this] { Turn(false); });
  confirmNoBtn->clicked.Add(this, [this] { Answer(*content, false); });
}

void NewVersionAvailablePopup::OnDestroy() { questions.updateFirst = {}; }

void NewVersionAvailablePopup::Turn(bool toConfirmation) {
  initialElements->SetActive(!toConfirmation);
  confirmationElements->SetActive(toConfirmation);
}

// --- DisconnectionPopup

void DisconnectionPopup::Describe(Type<DisconnectionPopup>& type) {
  type.InheritFrom<PopUp>();
  type.AddChildReferences<&DisconnectionPopup::reconnectBtn, &DisconnectionPopup::cancelBtn>();
}

void DisconnectionPopup::OnStart() {
  reconnectBtn->clicked.Add(this, [this] { Start(&DisconnectionPopup::Reconnect); });
  cancelBtn->clicked.Add(this, [this] {
    PlayCloudDataManager::SignOut();  // so that the popup doesn't come back at the next start
    ClosePopup();
  });
  if (!wasReconnectOffered) Start(&DisconnectionPopup::OfferToReconnect);
}

Routine DisconnectionPopup::OfferToReconnect() {
  constexpr double firstLook = 1;  // seconds, so that the player sees the menu first
  co_await Seconds(firstLook);
  co_await Until([] { return PlayCloudDataManager::HasLostAccount() && PopUp::IsNothingOpen(); });
  wasReconnectOffered = true;
  OpenPopup();
  UIManager::BlockEarlyTaps();
}

// The other button stays enabled, so that the player isn't stuck if the account never answers.
Routine DisconnectionPopup::Reconnect() {
  reconnectBtn->SetInteractable(false);
  const Completion<> signingIn = PlayCloudDataManager::ManualAuthentication();
  const bool isSignedIn = co_await signingIn;
  reconnectBtn->SetInteractable(true);
  if (isSignedIn && isOpen) ClosePopup();
}

// --- LateCloudSave

void LateCloudSave::OnStart() { Start(&LateCloudSave::LoadCloudSave); }

Routine LateCloudSave::LoadCloudSave() {
  for (;;) {  // repeats, since the player may sign out and in again
    co_await Until([] { return PlayCloudDataManager::IsCloudSaveUndecided(); });
    const Completion<PlayCloudDataManager::LoadedSave> load = PlayCloudDataManager::LoadFromCloud();
    const PlayCloudDataManager::LoadedSave cloud = co_await load;
    if (SavedGame::ContinueWith(cloud)) co_return ScenesLoader::RestartScene(true);
    co_await Until([] { return !PlayCloudDataManager::IsCloudSaveUndecided(); });
  }
}

}  // namespace quill

#include "game/services/phone/play_cloud_data_manager.h"

#include <random>

#include "engine/device/device.h"
#include "engine/device/game_services.h"
#include "engine/device/preferences.h"
#include "engine/time/clock.h"
#include "engine/time/date.h"
#include "engine/time/main_thread.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/save/storage.h"
#include "game/services/reports/analytics_events_manager.h"

namespace quill::PlayCloudDataManager {

namespace {

constexpr const char* SaveFileName = "Quillfire_autosave";
constexpr const char* DeviceIdentifier = "Quillfire_Device_ID";
// Both of a save: the one that was last the same here and there, and the one that is being sent there. The
// game here knows them only as long as it has its own progress.
constexpr Storage::Text lastCommon{"CloudSaveHash"};
constexpr Storage::Text underWay{"CloudSaveUnderWay"};
// Only of a save in the cloud that the disk refused: the name of the one on the disk from which it went on.
constexpr Storage::Text wentOnFrom{"CloudSaveWentOnFrom"};
// That name, kept beside the save here: what the start writes doesn't change it.
constexpr const char* nameAtStart = "SaveNameAtStart";
constexpr Storage::Flag hasAccount{"GPGS_Login"};
constexpr double newGame = 1, worthKeeping = 2;  // seconds of play

using GameServices::Slot;

std::string HashOf(const std::string& text) { return std::to_string(std::hash<std::string>()(text)); }

enum class CloudSave { Unseen, MayBeReplaced, MustStay };

struct State {
  std::string deviceId;  // of this sign-in
  bool isLost = false;   // the last one failed
  Completion<> claim;    // the account knows that id
  CloudSave cloud = CloudSave::Unseen;
  bool isSaving = false;
  std::optional<std::string> waiting;
  Completion<> saved;  // all that waited
};
State state;

// The account's answers may come from any thread.
template <class T>
std::function<void(T)> Completes(Completion<T> completion) {
  return [completion](T answer) {
    MainThread::Run(
        [completion, answer = std::move(answer)]() mutable { completion.Complete(std::move(answer)); });
  };
}

Completion<std::optional<Slot>> Read(const char* name) {
  Completion<std::optional<Slot>> slot;
  GameServices::ReadSlot(name, Completes(slot));
  return slot;
}

Completion<> Write(const char* name, std::string bytes, double playedSeconds = 0) {
  Completion<> written;
  GameServices::WriteSlot(name, {std::move(bytes), Date::Now().ToShortText(), playedSeconds},
                          Completes(written));
  return written;
}

std::string NewDeviceId() {
  std::random_device chance;
  std::string id;
  for (const int digits : {8, 4, 4, 4, 12}) {
    if (!id.empty()) id += '-';
    for (int i = 0; i < digits; ++i) id += "0123456789abcdef"[chance() % 16];
  }
  return id;
}

double PlayedHere() { return PlayerProgress::totalPlaytime; }

Routine SignIn(bool interactive, Completion<> done) {
  AnalyticsEventsManager::GPGSLoginStart();
  const Completion<> answer;
  GameServices::SignIn(interactive, Completes(answer));
  const bool success = co_await answer;
  success ? AnalyticsEventsManager::GPGSLoginSuccess() : AnalyticsEventsManager::GPGSLoginFail();
  state.isLost = !success;
  if (success) {
    hasAccount = true;
    state.cloud = CloudSave::Unseen;
    state.deviceId = NewDeviceId();
    state.claim = Write(DeviceIdentifier, state.deviceId);
  }
  done.Complete(success);
}

bool IsNewer(const Slot& cloud) {
  return Storage::GetVersionCodeOfSavedGame(cloud.bytes) > Device::GetFacts().versionCode;
}

// The game here goes on from what the cloud has.
void Settle(const std::string& common) {
  lastCommon = HashOf(common);
  state.cloud = CloudSave::MayBeReplaced;
}

// Whatever this device wrote itself, or the player has decided about, is settled.
bool IsWorthAsking(const Slot& cloud) {
  const std::string hash = HashOf(cloud.bytes);
  const bool isKnown = lastCommon.Get() == hash || underWay.Get() == hash;
  return !isKnown && cloud.playedSeconds > worthKeeping && Storage::CanRead(cloud.bytes);
}

// Empty as long as there is none.
std::string NameOnDisk() {
  if (const auto name = Preferences::GetStringOnDisk(nameAtStart)) return *name;
  const std::string save = Storage::GetDataOnDisk();
  return save.empty() ? "" : HashOf(save);
}

bool WentOnFromHere(const Slot& cloud) {
  const std::string origin = Storage::GetStringOfSavedGame(cloud.bytes, wentOnFrom.key);
  return !origin.empty() && origin == Preferences::GetString(nameAtStart);
}

// Whether the player wants the cloud's save instead of the one here; nothing where nobody can ask him.
Task<std::optional<bool>> Choose(const Slot& cloud, bool wantsToChoose) {
  if (!(wantsToChoose ? Storage::CanRead(cloud.bytes) : IsWorthAsking(cloud))) co_return false;
  if (!wantsToChoose && PlayedHere() < newGame && questions.fetchOldGame)
    co_return co_await questions.fetchOldGame();
  if (WentOnFromHere(cloud)) co_return true;
  if (!questions.whichGame) co_return std::nullopt;
  co_return co_await questions.whichGame(cloud.playedSeconds);
}

Task<Found> Load(double longestWait, bool wantsToChoose) {
  if (!IsAuthenticated()) co_return Found();
  const Completion<std::optional<Slot>> reading = Read(SaveFileName);
  const std::function<bool()> isSettled = [reading, latest = Time::RealNow() + longestWait] {
    return reading.HasEnded() || Time::RealNow() >= latest;
  };
  if (!isSettled()) co_await Until(isSettled);
  const std::optional<Slot> cloud = reading.HasEnded() ? reading.await_resume() : std::nullopt;
  if (!cloud) co_return Found();
  if (IsNewer(*cloud)) {
    state.cloud = CloudSave::MustStay;
    if (questions.updateFirst) co_await questions.updateFirst();
    co_return Found();
  }
  const std::optional<bool> isWanted = co_await Choose(*cloud, wantsToChoose);
  co_return isWanted ? Found{cloud->bytes, *isWanted} : Found();
}

Routine LoadFor(Completion<Found> found, double longestWait, bool wantsToChoose) {
  found.Complete(co_await Load(longestWait, wantsToChoose));
}

// For a start that did not wait for the account, and after an upload that may or may not have got there. What
// the player must be asked about waits until he has been.
Routine LookUnasked() {
  const Completion<std::optional<Slot>> reading = Read(SaveFileName);
  const std::optional<Slot> cloud = co_await reading;
  if (!cloud) co_return;
  if (IsNewer(*cloud))
    state.cloud = CloudSave::MustStay;
  else if (!IsWorthAsking(*cloud))
    Settle(cloud->bytes);
}

// Noted on the disk before it is in the cloud: a game that ends meanwhile still knows its own save. If the
// disk is full, the save itself tells where it comes from; and it is the latest, so nothing here is newer.
std::string NoteUnderWay(std::string text) {
  underWay = HashOf(text);
  if (Storage::ForceSave()) return text;
  wentOnFrom = NameOnDisk();
  text = Storage::GetSavedData();
  wentOnFrom.Delete();
  underWay = HashOf(text);
  Storage::SaveData();
  return text;
}

Task<bool> Upload(std::string text) {
  if (state.cloud == CloudSave::Unseen) co_await LookUnasked();
  if (state.cloud != CloudSave::MayBeReplaced) co_return false;
  const Completion<> claim = state.claim;
  co_await claim;
  const Completion<std::optional<Slot>> reading = Read(DeviceIdentifier);
  const std::optional<Slot> device = co_await reading;
  if (!device) co_return false;
  if (device->bytes != state.deviceId) {  // the player has gone on elsewhere
    state.cloud = CloudSave::MustStay;
    co_return false;
  }
  text = NoteUnderWay(std::move(text));
  const Completion<> written = Write(SaveFileName, text, PlayedHere());
  const bool isThere = co_await written;
  if (isThere)
    Settle(text);
  else
    state.cloud = CloudSave::Unseen;
  co_return isThere;
}

Routine SaveWhatWaits() {
  state.isSaving = true;
  Completion<> saved = state.saved = {};
  bool isThere = false;
  while (state.waiting) {
    const std::string text = *std::exchange(state.waiting, std::nullopt);
    isThere = co_await Upload(text);
  }
  state.isSaving = false;
  saved.Complete(isThere);
}

}  // namespace

Completion<> Init() {
  Completion<> done;
  static_cast<void>(SignIn(false, done));
  return done;
}

Completion<> ManualAuthentication() {
  Completion<> done;
  static_cast<void>(SignIn(true, done));
  return done;
}

bool IsAuthenticated() { return !state.deviceId.empty() && GameServices::IsSignedIn(); }
bool HasLostAccount() { return hasAccount && state.isLost; }

void SignOut() {
  GameServices::SignOut();
  state.deviceId.clear();
  hasAccount = false;
}

bool IsUnseen() { return IsAuthenticated() && state.cloud == CloudSave::Unseen; }

Completion<Found> LoadFromCloud(double longestWait, bool wantsToChoose) {
  Completion<Found> found;
  static_cast<void>(LoadFor(found, longestWait, wantsToChoose));
  return found;
}

void Remember(const Found& cloud) {
  wentOnFrom.Delete();
  // Else the game that goes on has saved there meanwhile.
  if (state.cloud == CloudSave::Unseen || cloud.isWanted) Settle(cloud.save);
}

void BeginStart() { Preferences::SetString(nameAtStart, NameOnDisk()); }
void EndStart() { Preferences::Delete(nameAtStart); }

Completion<> TrySaveToCloud(std::string saveText) {
  if (!IsAuthenticated() || state.cloud == CloudSave::MustStay) {
    Completion<> refused;
    refused.Complete(false);
    return refused;
  }
  state.waiting = std::move(saveText);
  if (!state.isSaving) static_cast<void>(SaveWhatWaits());
  return state.saved;
}

void Reset() {
  state = {};
  questions = {};
}

}  // namespace quill::PlayCloudDataManager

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
// Hashes of two saves: the last one that was the same on this device and in the cloud, and the one being
// uploaded. They are part of the local save, so they are lost whenever its progress is lost.
constexpr Storage::Text lastCommon{"CloudSaveHash"};
constexpr Storage::Text uploading{"CloudSaveUnderWay"};
// Set only in cloud saves made while the disk was full: the hash of the older save that stayed on the disk.
constexpr Storage::Text continuedFrom{"CloudSaveWentOnFrom"};
// The hash of the local save when the game started. Kept in the preferences because starting changes the
// save.
constexpr const char* hashAtStart = "SaveNameAtStart";
constexpr Storage::Flag hasAccount{"GPGS_Login"};
// A local game played for less than `newGame` seconds counts as new. A cloud save played for at most
// `worthKeeping` seconds may be overwritten without asking.
constexpr double newGame = 1, worthKeeping = 2;

using GameServices::Slot;

std::string HashOf(const std::string& text) { return std::to_string(std::hash<std::string>()(text)); }

enum class CloudSave { Unseen, MayBeReplaced, MustStay };

struct State {
  std::string deviceId;  // a new random id for each sign-in
  bool isLost = false;   // the last sign-in failed
  bool isWanted = true;  // false after a sign-out, which also cancels a sign-in that is under way
  Completion<> claim;    // completes when `deviceId` is stored in the account
  CloudSave cloud = CloudSave::Unseen;
  bool isSaving = false;
  std::optional<std::string> waiting;
  Completion<> saved;  // completes when no save is waiting for its upload
};
State state;

// Returns a callback that may run on any thread and completes `completion` on the main thread.
template <class T>
std::function<void(T)> Completes(Completion<T> completion) {
  return [completion](T answer) {
    MainThread::Run(
        [completion, answer = std::move(answer)]() mutable { completion.Complete(std::move(answer)); });
  };
}

Completion<std::optional<Slot>> ReadSlot(const char* name) {
  Completion<std::optional<Slot>> slot;
  GameServices::ReadSlot(name, Completes(slot));
  return slot;
}

Completion<> WriteSlot(const char* name, std::string bytes, double playedSeconds = 0) {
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
  state.isWanted = true;
  const Completion<> answer;
  GameServices::SignIn(interactive, Completes(answer));
  const bool success = co_await answer && state.isWanted;
  if (!state.isWanted) GameServices::SignOut();
  success ? AnalyticsEventsManager::GPGSLoginSuccess() : AnalyticsEventsManager::GPGSLoginFail();
  state.isLost = !success;
  if (success) {
    hasAccount = true;
    state.cloud = CloudSave::Unseen;
    state.deviceId = NewDeviceId();
    state.claim = WriteSlot(DeviceIdentifier, state.deviceId);
  }
  done.Complete(success);
}

bool IsFromNewerVersion(const Slot& cloud) {
  return Storage::GetVersionCodeOfSavedGame(cloud.bytes) > Device::GetFacts().versionCode;
}

// Records that uploads may overwrite `cloudSave`. The player isn't asked about this save again.
void AllowOverwriting(const std::string& cloudSave) {
  lastCommon = HashOf(cloudSave);
  state.cloud = CloudSave::MayBeReplaced;
}

// False for saves that this device uploaded itself or that the player has already decided about.
bool MustAskPlayerAbout(const Slot& cloud) {
  const std::string hash = HashOf(cloud.bytes);
  const bool isKnown = lastCommon.Get() == hash || uploading.Get() == hash;
  return !isKnown && cloud.playedSeconds > worthKeeping && Storage::CanRead(cloud.bytes);
}

// The hash of the local save; empty if there is none.
std::string LocalSaveHash() {
  if (const auto hash = Preferences::GetStringOnDisk(hashAtStart)) return *hash;
  const std::string save = Storage::GetDataOnDisk();
  return save.empty() ? "" : HashOf(save);
}

bool IsBasedOnLocalSave(const Slot& cloud) {
  const std::string origin = Storage::GetStringOfSavedGame(cloud.bytes, continuedFrom.key);
  return !origin.empty() && origin == Preferences::GetString(hashAtStart);
}

// Whether the cloud save should replace the local one; nullopt if the player has to decide but can't be
// asked.
Task<std::optional<bool>> Choose(const Slot& cloud, bool playerWantsToChoose) {
  if (!(playerWantsToChoose ? Storage::CanRead(cloud.bytes) : MustAskPlayerAbout(cloud))) co_return false;
  if (!playerWantsToChoose && PlayedHere() < newGame && questions.fetchOldGame)
    co_return co_await questions.fetchOldGame();
  if (IsBasedOnLocalSave(cloud)) co_return true;
  if (!questions.whichGame) co_return std::nullopt;
  co_return co_await questions.whichGame(cloud.playedSeconds);
}

Task<LoadedSave> Load(double longestWait, bool playerWantsToChoose) {
  if (!IsAuthenticated()) co_return LoadedSave();
  const Completion<std::optional<Slot>> reading = ReadSlot(SaveFileName);
  const std::function<bool()> isSettled = [reading, latest = Time::RealNow() + longestWait] {
    return reading.HasEnded() || Time::RealNow() >= latest;
  };
  if (!isSettled()) co_await Until(isSettled);
  const std::optional<Slot> cloud = reading.HasEnded() ? reading.await_resume() : std::nullopt;
  if (!cloud) co_return LoadedSave();
  if (IsFromNewerVersion(*cloud)) {
    state.cloud = CloudSave::MustStay;
    if (questions.updateFirst) co_await questions.updateFirst();
    co_return LoadedSave();
  }
  const std::optional<bool> isWanted = co_await Choose(*cloud, playerWantsToChoose);
  co_return isWanted ? LoadedSave{cloud->bytes, *isWanted} : LoadedSave();
}

Routine LoadAndComplete(Completion<LoadedSave> found, double longestWait, bool playerWantsToChoose) {
  found.Complete(co_await Load(longestWait, playerWantsToChoose));
}

// Checks the cloud save after a start that didn't wait for the account, and after an upload with an unknown
// result. If the player has to decide, the state stays `Unseen`, which blocks uploads.
Routine CheckCloudSave() {
  const Completion<std::optional<Slot>> reading = ReadSlot(SaveFileName);
  const std::optional<Slot> cloud = co_await reading;
  if (!cloud) co_return;
  if (IsFromNewerVersion(*cloud))
    state.cloud = CloudSave::MustStay;
  else if (!MustAskPlayerAbout(*cloud))
    AllowOverwriting(cloud->bytes);
}

// Stores the hash of the uploaded save on the disk before the upload. The game then recognizes its own cloud
// save even if it is killed during the upload. If the disk is full, the uploaded save contains the hash of
// the older save on the disk instead.
std::string PrepareSaveForUpload(std::string save) {
  uploading = HashOf(save);
  if (Storage::ForceSave()) return save;
  continuedFrom = LocalSaveHash();
  save = Storage::GetSavedData();
  continuedFrom.Delete();
  uploading = HashOf(save);
  Storage::SaveData();
  return save;
}

Task<bool> Upload(std::string text) {
  if (state.cloud == CloudSave::Unseen) co_await CheckCloudSave();
  if (state.cloud != CloudSave::MayBeReplaced) co_return false;
  const Completion<> claim = state.claim;
  co_await claim;
  const Completion<std::optional<Slot>> reading = ReadSlot(DeviceIdentifier);
  const std::optional<Slot> device = co_await reading;
  if (!device) co_return false;
  if (device->bytes != state.deviceId) {  // another device has signed in since
    state.cloud = CloudSave::MustStay;
    co_return false;
  }
  text = PrepareSaveForUpload(std::move(text));
  const Completion<> written = WriteSlot(SaveFileName, text, PlayedHere());
  const bool isThere = co_await written;
  if (isThere)
    AllowOverwriting(text);
  else
    state.cloud = CloudSave::Unseen;
  co_return isThere;
}

Routine UploadWaitingSaves() {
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
  state.isWanted = false;
  state.deviceId.clear();
  hasAccount = false;
}

bool IsCloudSaveUndecided() { return IsAuthenticated() && state.cloud == CloudSave::Unseen; }

Completion<LoadedSave> LoadFromCloud(double longestWait, bool playerWantsToChoose) {
  Completion<LoadedSave> found;
  static_cast<void>(LoadAndComplete(found, longestWait, playerWantsToChoose));
  return found;
}

void AllowUploadsAfterLoading(const LoadedSave& cloud) {
  continuedFrom.Delete();
  // An upload may have changed the state since `cloud` was loaded. If the player keeps the local game, that
  // newer state must stay.
  if (state.cloud == CloudSave::Unseen || cloud.replacesLocal) AllowOverwriting(cloud.save);
}

void BeginStart() { Preferences::SetString(hashAtStart, LocalSaveHash()); }
void EndStart() { Preferences::Delete(hashAtStart); }

Completion<> TrySaveToCloud(std::string saveText) {
  if (!IsAuthenticated() || state.cloud == CloudSave::MustStay) {
    Completion<> refused;
    refused.Complete(false);
    return refused;
  }
  state.waiting = std::move(saveText);
  if (!state.isSaving) static_cast<void>(UploadWaitingSaves());
  return state.saved;
}

void Reset() {
  state = {};
  questions = {};
}

}  // namespace quill::PlayCloudDataManager

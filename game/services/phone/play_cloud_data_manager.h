// Cloud saves, with which the player can continue on another device. Only the device that signed in last may
// upload, and the save of a newer game version is never overwritten.
#pragma once

#include <functional>
#include <limits>
#include <string>

#include "engine/time/completion.h"

namespace quill::PlayCloudDataManager {

// Sign in: `Init` silently, `ManualAuthentication` with a dialog. The result is true on success.
Completion<> Init();
Completion<> ManualAuthentication();
bool IsAuthenticated();
void SignOut();
bool HasLostAccount();        // the player used to be signed in, but signing in failed this time
bool IsCloudSaveUndecided();  // signed in, but it isn't decided yet whether the cloud save may be overwritten

// The cloud save, and whether it should replace the local one. `LoadFromCloud` asks the player only if both
// have progress, or with `playerWantsToChoose`. `longestWait` limits the time spent waiting for the account,
// in seconds, but not the time that the player takes to answer.
struct LoadedSave {
  std::string save;
  bool replacesLocal = false;
};
Completion<LoadedSave> LoadFromCloud(double longestWait = std::numeric_limits<double>::infinity(),
                                     bool playerWantsToChoose = false);
// Call this when the game continues after `LoadFromCloud`. From then on, the cloud save may be overwritten.
// Takes effect on the disk with the next save.
void AllowUploadsAfterLoading(const LoadedSave& cloud);

// Call `BeginStart` before the game starts and `EndStart` afterwards. Starting modifies the save, so in
// between, the cloud save is compared with the save that the last run left on the disk. If the disk was full
// during that run, its latest progress exists only in the cloud and is loaded without asking.
void BeginStart();
void EndStart();

// Uploads the save unless the player has yet to choose between the local save and the cloud's. Only one
// upload runs at a time; of the saves that arrive meanwhile, only the latest is uploaded next. The result
// tells whether the latest one was uploaded.
Completion<> TrySaveToCloud(std::string saveText);

// Questions to the player. The screen that asks them sets these callbacks while it is open. If they aren't
// set, both saves stay unchanged. If the answer is true, the cloud save replaces the local one.
struct Questions {
  std::function<Completion<>(double playedSeconds)> whichGame;  // asks which save to keep
  std::function<Completion<>()> fetchOldGame;  // offers the cloud save on a device without progress
  std::function<Completion<>()> updateFirst;   // says that the cloud save needs a newer version of the game
};
inline Questions questions;

void Reset();  // resets everything, as if the game had just started

}  // namespace quill::PlayCloudDataManager

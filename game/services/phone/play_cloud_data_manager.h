// The save in the player's account, so that it follows him to another phone. Only the device that signed in
// last writes there, and no device writes over the save of a newer game.
#pragma once

#include <functional>
#include <limits>
#include <string>

#include "engine/time/completion.h"

namespace quill::PlayCloudDataManager {

// Without asking the player, or when he wants it. Whether it worked.
Completion<> Init();
Completion<> ManualAuthentication();
bool IsAuthenticated();
void SignOut();
bool HasLostAccount();  // he was signed in once, but this time it didn't work
bool IsUnseen();        // he is signed in, and it isn't settled yet what becomes of the save there

// The save in the cloud, and whether it shall take the place of the one here. The player is asked only when
// both have something to lose, or when he wants to choose. Who can't wait for the account gives it some
// seconds; the player has all the time he wants.
struct Found {
  std::string save;
  bool isWanted = false;
};
Completion<Found> LoadFromCloud(double longestWait = std::numeric_limits<double>::infinity(),
                                bool wantsToChoose = false);
// The player has chosen: the game here goes on, and that save may be replaced. Noted with the next write.
void Remember(const Found& cloud);

// Until the start has ended, the game here is still the one that the last run left on the disk. One that went
// on from it while the disk was full, and got no further than the cloud, then takes its place unasked.
void BeginStart();
void EndStart();

// Unless the player has something to decide first. One upload at a time: while it runs, the latest text
// waits. Whether the latest has got there.
Completion<> TrySaveToCloud(std::string saveText);

// What only the player can decide. The screen that asks him sets these as long as it stands; without one,
// both saves stay as they are.
struct Questions {
  std::function<Completion<>(double playedSeconds)> whichGame;  // true: the one in the cloud
  std::function<Completion<>()> fetchOldGame;  // … when there is nothing yet on this device
  std::function<Completion<>()> updateFirst;   // tells that the cloud's is from a newer game
};
inline Questions questions;

void Reset();  // as at the start of the program

}  // namespace quill::PlayCloudDataManager

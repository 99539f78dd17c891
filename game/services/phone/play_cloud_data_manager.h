// The save in the player's account, so that it follows him to another phone. Only the device that signed in
// last writes there, and no device writes over the save of a newer game.
#pragma once

#include <functional>
#include <string>

#include "engine/time/completion.h"

namespace quill::PlayCloudDataManager {

// Without asking the player, or when he wants it. Whether it worked.
Completion<> Init();
Completion<> ManualAuthentication();
bool IsAuthenticated();

// The save in the cloud, and whether it shall take the place of the one here. The player is asked only when
// both have something to lose.
struct Found {
  std::string save;
  bool isWanted = false;
};
Completion<Found> LoadFromCloud();

// Unless the player has something to decide first. One upload at a time: while it runs, the latest text
// waits.
void TrySaveToCloud(std::string saveText);

// What only the player can decide. The screen that asks him sets these as long as it stands; without one, the
// game goes on with the save that it has.
struct Questions {
  std::function<Completion<>(double playedSeconds)> whichGame;  // true: the one in the cloud
  std::function<Completion<>()> fetchOldGame;  // … when there is nothing yet on this device
  std::function<Completion<>()> updateFirst;   // tells that the cloud's is from a newer game
};
inline Questions questions;

void Reset();  // as at the start of the program

}  // namespace quill::PlayCloudDataManager

// The rewards of a finished level.
#pragma once

#include <optional>

#include "game/profile/progress/played_level.h"

namespace quill {

struct LevelResult {
  int stars = 0;        // in the tower: keys
  int starsBefore = 0;  // the previous best result; its stars aren't paid again
  int gold = 0, gems = 0;
  int gemsFromPet = 0;  // bonus from the pet hen, already included in `gems`
};

// Pays the rewards, records the win and saves both in one step, so that nothing is lost if the game quits
// afterwards. Trials have no rewards.
LevelResult ApplyWin(const PlayedLevel& won, int stars);

// Keeps a win from getting lost if the phone ends the game between the last enemy's death and the victory
// screen. `SavePendingWin` is called when the app is paused in that time. If the player returns,
// `DropPendingWin` deletes the saved win, and the level ends as usual. Otherwise the next launch pays it with
// `ApplyPendingWin`.
void SavePendingWin(const PlayedLevel& won, int stars);
void DropPendingWin();
std::optional<PlayedLevel> ApplyPendingWin();  // returns the level, if a win was saved

// Consolation gold for a lost level. `share` is the share of its stages that were cleared, from 0 to 1.
LevelResult PayConsolation(const PlayedLevel& lost, float share);

}  // namespace quill

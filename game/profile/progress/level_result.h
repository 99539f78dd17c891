// The rewards of a finished level.
#pragma once

#include "game/profile/progress/played_level.h"

namespace quill {

struct LevelResult {
  int stars = 0;        // in the tower: keys
  int starsBefore = 0;  // the previous best result; its stars aren't paid again
  int gold = 0, gems = 0;
  int gemsOfPet = 0;  // included in `gems`: the hen's bonus
};

// Pays the rewards and records and saves the win in one step, so that nothing is lost if the game quits
// afterwards. Trials have no rewards.
LevelResult ApplyWin(const PlayedLevel& won, int stars);

// If the app is paused just after the last enemy's death, the win is saved here in case the phone ends the
// game. The next start then pays it out with `ApplyPendingWin`. If the player comes back, the win is
// forgotten here, and the level ends as usual.
void SavePendingWin(const PlayedLevel& won, int stars);
void DropPendingWin();
void ApplyPendingWin();

// Consolation gold for a lost level. `share` is the share of its stages that were cleared, from 0 to 1.
LevelResult PayConsolation(const PlayedLevel& lost, float share);

}  // namespace quill

// What a finished level brings.
#pragma once

#include "game/profile/progress/played.h"

namespace quill {

struct LevelResult {
  int stars = 0;        // of this win; in the tower they are keys
  int starsBefore = 0;  // of the best one until now; what they paid they don't pay again
  int gold = 0, gems = 0;
  int gemsOfPet = 0;  // among them: the hen finds more
};

// Pays, records and saves, all at once: whatever happens afterwards, nobody loses what he has won. Trials
// bring nothing.
LevelResult Settle(const Played& won, int stars);

// A lost level consoles with gold, by the share of its stages that he had passed.
LevelResult Console(const Played& lost, float share);

}  // namespace quill

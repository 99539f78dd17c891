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

// Whoever is called away over his last enemy has won, even if the phone then ends the game: the next start
// settles what is kept here. Once he is back, he ends the level himself.
void KeepVictory(const Played& won, int stars);
void ForgetVictory();
void SettleKeptVictory();

// A lost level consoles with gold, by the share of its stages that he had passed.
LevelResult Console(const Played& lost, float share);

}  // namespace quill

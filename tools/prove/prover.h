// Plays many levels at once, from beginning to end. Updates the winning pulls (angle and strength of each
// shot) in the levels' files.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "tools/prove/inspection.h"
#include "tools/prove/level_play.h"

namespace quill {

class Prover {
 public:
  struct PlayStyle {
    LevelPlay::Chooser choose;
    double longestPause;  // seconds between two shots
    bool hasExtraShots;
  };

  Prover(Driver& game, std::size_t seeds, std::size_t gamesAtOnce)
      : game(game), seeds(seeds), gamesAtOnce(gamesAtOnce) {}

  // Plays each level with the shots (pulls) stored in its file. Returns the levels that are lost with at
  // least one seed.
  Levels Check(const Levels& levels);
  // Returns true if each level takes the same course with different seeds of Random::cosmetic.
  bool CheckCosmetics(const Levels& levels);
  // Finds winning pulls and writes them to the levels' files. Returns true if every level can be won.
  bool StoreWinningPulls(const Levels& levels);
  void PrintWinsOfPlayers(const Levels& levels);

 private:
  struct Game {
    Ending ending = Ending::Crashed;
    std::size_t stage = 0;
    bool IsWon() const { return ending == Ending::Won; }
  };

  static std::string Summary(std::span<const Game> games);
  std::vector<Game> PlayAll(const Levels& levels, std::size_t times, const PlayStyle& manner);

  Driver& game;
  std::size_t seeds, gamesAtOnce;
};

}  // namespace quill

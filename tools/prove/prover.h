// Plays levels from beginning to end, many at once, and keeps their files true.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "tools/prove/inspection.h"
#include "tools/prove/level_play.h"

namespace quill {

class Prover {
 public:
  // How somebody plays.
  struct Manner {
    LevelPlay::Chooser choose;
    double longestPause;  // seconds between two shots
    bool hasSpareShots;
  };

  Prover(Driver& game, std::size_t seeds, std::size_t atOnce) : game(game), seeds(seeds), atOnce(atOnce) {}

  Levels Check(const Levels& levels);     // by the pulls in their files; gives those that some seed loses
  bool CheckLooks(const Levels& levels);  // whether they go the same, whatever Random::looks brings
  bool Learn(const Levels& levels);       // writes such pulls; whether every level can be won
  void ShowPlayers(const Levels& levels);

 private:
  struct Game {
    Ending ending = Ending::Crashed;
    std::size_t stage = 0;
    bool IsWon() const { return ending == Ending::Won; }
  };

  static std::string Summary(std::span<const Game> games);
  std::vector<Game> PlayAll(const Levels& levels, std::size_t times, const Manner& manner);

  Driver& game;
  std::size_t seeds, atOnce;
};

}  // namespace quill

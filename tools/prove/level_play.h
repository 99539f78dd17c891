// One run through a level, shot by shot, by whoever chooses the pulls.
#pragma once

#include <functional>
#include <optional>

#include "game/devtools/driver.h"
#include "game/play/level/stage.h"

namespace quill {

// Degrees above the ground, and percent of a full pull.
using Pull = Vec2;

// How a stage stands after a shot.
struct Standing {
  int enemies = 99;
  int strength = 99;   // theirs: domes that nobody can shoot into, and hearts
  int health = 0;      // the player's
  unsigned stars = 0;  // a bit for each that was taken, in the order of the level's file

  bool IsCleared() const { return enemies == 0 && health > 0; }
  bool operator==(const Standing&) const = default;
};

enum class Ending { Crashed, Won, NoPull, NoRockets, Died, Stuck };
std::string_view Name(Ending ending);

std::string Place(Vec2 at);  // in the stage, as the level's file gives it

class LevelPlay {
 public:
  // Nothing: gives up.
  using Chooser = std::function<std::optional<Pull>(const Stage& stage, int shot)>;

  static std::optional<Pull> ByTheBook(const Stage& stage, int shot);  // as the level's file says
  static constexpr double patience = 12;                               // seconds until the dust has settled

  explicit LevelPlay(Driver& game) : game(game) {}

  bool Enter(const std::string& level);
  Ending Play(const Chooser& choose, double longestPause);

  // Until the shot has done what it will do.
  Standing Settle(double longest);
  bool WaitUntilReady();
  // To the next stage; nothing when the level has ended.
  std::optional<Ending> GoOn();
  bool Skip();  // there too, without a shot: everybody drops dead

  static Standing Now();

 private:
  Driver& game;
};

}  // namespace quill

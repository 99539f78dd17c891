// Plays one level shot by shot, with pulls that a callback chooses.
#pragma once

#include <functional>
#include <optional>

#include "game/devtools/driver.h"
#include "game/play/level/stage.h"

namespace quill {

// x: degrees above the ground; y: percent of a full pull
using Pull = Vec2;

// The state of a stage after a shot.
struct Standing {
  int enemies = 99;
  int strength = 99;   // remaining hits: hearts of the enemies, plus one for each dome that shots can't enter
  int health = 0;      // the player's
  unsigned stars = 0;  // a bit for each star taken, in the order of the level's file

  bool IsCleared() const { return enemies == 0 && health > 0; }
  bool operator==(const Standing&) const = default;
};

enum class Ending { Crashed, Won, NoPull, NoRockets, Died, Stuck };
std::string_view Name(Ending ending);

std::string Place(Vec2 at);  // position within the stage, as written in the level's file

class LevelPlay {
 public:
  // Chooses the next pull. Returning nothing gives up.
  using Chooser = std::function<std::optional<Pull>(const Stage& stage, int shot)>;

  static std::optional<Pull> RecordedPull(const Stage& stage, int shot);  // the pulls in the level's file
  static constexpr double patience = 12;  // seconds that a shot may take to finish

  explicit LevelPlay(Driver& game) : game(game) {}

  bool Enter(const std::string& level);
  Ending Play(const Chooser& choose, double longestPause);

  // Waits until the shot has had its effect, for `longest` seconds at most.
  Standing Settle(double longest);
  bool WaitUntilReady();
  // Moves on to the next stage. Returns nothing if that worked, else how the level ended.
  std::optional<Ending> GoOn();
  bool Skip();  // kills all enemies and moves on to the next stage

  static Standing Now();

 private:
  Driver& game;
};

}  // namespace quill

// Plays one level shot by shot, with pulls that a callback chooses.
#pragma once

#include <functional>
#include <optional>

#include "game/devtools/driver.h"
#include "game/play/level/stage.h"

namespace quill {

// The aim of one shot. x: degrees above the ground; y: strength in percent
using Pull = Vec2;

// The state of a stage after a shot.
struct StageState {
  int enemies = 99;
  int strength = 99;   // remaining hits: hearts of the enemies, plus one for each dome that shots can't enter
  int health = 0;      // the player's
  unsigned stars = 0;  // a bit for each star taken, in the order of the level's file

  bool IsCleared() const { return enemies == 0 && health > 0; }
  bool operator==(const StageState&) const = default;
};

enum class Ending { Crashed, Won, NoPull, NoRockets, Died, Stuck };
std::string_view Name(Ending ending);

std::string DescribePosition(Vec2 at);  // in the format of the level's file: "[12.5, -10.0]"

class LevelPlay {
 public:
  // Chooses the next pull. Returning nothing gives up.
  using Chooser = std::function<std::optional<Pull>(const Stage& stage, int shot)>;

  // Returns the pull from the level's file, or nothing after the last one.
  static std::optional<Pull> RecordedPull(const Stage& stage, int shot);
  static constexpr double patience = 12;  // seconds that a shot may take to finish

  explicit LevelPlay(Driver& game) : game(game) {}

  bool Enter(const std::string& level);
  Ending Play(const Chooser& choose, double longestPause);

  // Waits until the shot has had its effect, but no longer than `longest` seconds.
  StageState WaitForOutcome(double longest);
  bool WaitUntilReady();
  // Returns nothing if the next stage has begun, else how the level ended.
  std::optional<Ending> MoveToNextStage();
  bool SkipStage();  // kills all enemies and moves to the next stage

  static StageState CurrentState();

 private:
  Driver& game;
};

}  // namespace quill

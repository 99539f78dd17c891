#include "tools/prove/aims.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <map>

#include "engine/data/random.h"
#include "game/devtools/forks.h"
#include "game/play/level/level_progression.h"
#include "game/profile/progress/played_level.h"
#include "tools/prove/level_play.h"

namespace quill {

namespace {

constexpr std::array angles{15, 20, 30, 45, 60};
constexpr std::array strengths{60, 70, 84, 100};
constexpr std::size_t pulls = angles.size() * strengths.size();
constexpr int maxShots = 3;  // a player changes the aim after missing three times
constexpr std::size_t maxStages = 6;

Pull PullByIndex(std::size_t index) {
  return {double(angles[index / strengths.size()]), double(strengths[index % strengths.size()])};
}
std::string Name(Pull pull) { return fmt::format("{}:{}", pull.x, pull.y); }

// For each pull, the number of shots needed to clear the stage, or 0 if the pull never clears it.
using Wins = std::array<signed char, pulls>;

struct LevelWins {
  std::size_t count = 0;
  std::array<Wins, maxStages> stages{};
};

// Repeats the pull until the stage is cleared. Returns the number of shots, or 0 if it isn't cleared.
int ShootUntilCleared(Driver& game, LevelPlay& play, Pull pull) {
  for (int shot = 1; shot <= maxShots; ++shot) {
    game.Shoot(pull);
    const StageState now = play.WaitForOutcome(LevelPlay::patience);
    if (now.IsCleared()) return shot;
    if (now.health <= 0 || !play.WaitUntilReady()) return 0;
  }
  return 0;
}

LevelWins TryPullsOnLevel(Driver& game, const std::string& level, std::size_t gamesAtOnce) {
  Random::Seed(1);
  LevelWins found;
  LevelPlay play(game);
  const auto tryAll = [&](const Stage& stage, int shot) {
    if (shot == 0) {
      const auto wins = InForks<int>(
          pulls, gamesAtOnce, [&](std::size_t i) { return ShootUntilCleared(game, play, PullByIndex(i)); });
      std::ranges::copy(wins, found.stages[found.count++].begin());
    }
    return LevelPlay::RecordedPull(stage, shot);
  };
  if (play.Enter(level)) play.Play(tryAll, LevelPlay::patience);
  return found;
}

// Counts the stages, over several levels, that one pull clears.
struct Tally {
  int stages = 0, first = 0, withinThree = 0;
  int followed = 0;  // stages where the first shot cleared the previous stage
  int again = 0;     // stages where the first shot cleared the previous stage and this one

  void Add(const LevelWins& level, std::size_t pull) {
    for (std::size_t i = 0; i < level.count; ++i) {
      const int shot = level.stages[i][pull];
      ++stages;
      first += shot == 1;
      withinThree += shot > 0;
      if (i == 0 || level.stages[i - 1][pull] != 1) continue;
      ++followed;
      again += shot == 1;
    }
  }
  std::string Percents() const {
    const double all = std::max(stages, 1);
    return fmt::format("{:.0f} {:3.0f}", 100 * first / all, 100 * withinThree / all);
  }
};

void PrintWinsByStage(const Levels& levels, const std::vector<LevelWins>& found) {
  fmt::print("after how many of {} shots the same pull clears a stage\n{:10}", maxShots, "");
  for (std::size_t pull = 0; pull < pulls; ++pull) fmt::print("{:>7}", Name(PullByIndex(pull)));
  for (std::size_t level = 0; level < levels.size(); ++level)
    for (std::size_t stage = 0; stage < found[level].count; ++stage) {
      fmt::print("\n{:10}", fmt::format("{}-{}", levels[level], stage + 1));
      for (const int shot : found[level].stages[stage])
        fmt::print("{:>7}", shot > 0 ? std::to_string(shot) : ".");
    }
  fmt::print("\n\n");
}

void PrintWinsByIsland(const Levels& levels, const std::vector<LevelWins>& found) {
  std::map<std::string, std::array<Tally, pulls>> places;
  std::array<Tally, pulls> everywhere;
  for (std::size_t i = 0; i < levels.size(); ++i) {
    const PlayedLevel level = PlayedLevel::FromName(levels[i]);
    auto& place = places[level.IsTower() ? "tower" : fmt::format("island {}", level.Season())];
    for (std::size_t pull = 0; pull < pulls; ++pull) {
      place[pull].Add(found[i], pull);
      everywhere[pull].Add(found[i], pull);
    }
  }
  fmt::print("percent of all stages that a pull clears with its first shot, and within {}\n{:8}", maxShots,
             "");
  for (const auto& [name, tallies] : places) fmt::print("{:>10}", name);
  fmt::print("   also wins the next\n");
  for (std::size_t pull = 0; pull < pulls; ++pull) {
    fmt::print("{:8}", Name(PullByIndex(pull)));
    for (const auto& [name, tallies] : places) fmt::print("{:>10}", tallies[pull].Percents());
    fmt::print("{:7} of {}\n", everywhere[pull].again, everywhere[pull].followed);
  }
  fmt::print("{:8}", "mean");
  for (const auto& [name, tallies] : places) {
    Tally sum;
    for (const Tally& each : tallies) {
      sum.stages += each.stages;
      sum.first += each.first;
      sum.withinThree += each.withinThree;
    }
    fmt::print("{:>10}", sum.Percents());
  }
  fmt::print("\n");
}

}  // namespace

void PrintWinsByPull(Driver& game, const Levels& levels, std::size_t gamesAtOnce, bool stageByStage) {
  const std::size_t levelsAtOnce = std::min(levels.size(), gamesAtOnce);
  const auto found = InForks<LevelWins>(levels.size(), levelsAtOnce, [&](std::size_t i) {
    return TryPullsOnLevel(game, levels[i], gamesAtOnce / levelsAtOnce);
  });
  if (stageByStage) PrintWinsByStage(levels, found);
  PrintWinsByIsland(levels, found);
}

}  // namespace quill

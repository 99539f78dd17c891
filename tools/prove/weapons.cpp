#include "tools/prove/weapons.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <numeric>

#include "engine/data/random.h"
#include "engine/object/world.h"
#include "game/devtools/developer_tools.h"
#include "game/devtools/forks.h"
#include "game/play/shots/tap_trigger.h"
#include "game/profile/progress/player_progress.h"
#include "tools/prove/level_play.h"

namespace quill {

namespace {

constexpr std::array targets{"Village", "Wall", "Cellar", "Iron", "Crowd", "Fliers", "Giant"};
constexpr double lowestAngle = -8, highestAngle = 80, angleStep = 4;
constexpr std::array strengths{100.0, 80.0};
constexpr std::array tapTimes{0.6, 1.0, 1.5, 2.2};  // for shots that explode on a tap
constexpr std::size_t goodAims = 3;                 // the average of the best aims stands for a good player
constexpr double settleTime = 9;
constexpr double tolerance = 0.05;

using Scores = std::array<double, targets.size()>;

std::vector<Pull> AllPulls() {
  std::vector<Pull> pulls;
  for (const double strength : strengths)
    for (double angle = lowestAngle; angle <= highestAngle; angle += angleStep)
      pulls.push_back({angle, strength});
  return pulls;
}

class Range {
 public:
  explicit Range(Driver& game) : game(game), play(game) {}

  double Score(const std::string& weapon, const std::string& target) {
    Random::Seed(1);
    if (!play.Enter("Target" + target) || !DeveloperTools::GiveWeapon(weapon) || !play.WaitUntilReady())
      return -1;
    const double there = Strength();
    const std::vector<Pull> pulls = AllPulls();
    auto felled = InForks<double>(pulls.size(), 1, [&](std::size_t i) { return there - LeftBy(pulls[i]); });
    std::ranges::sort(felled, std::greater());
    return std::accumulate(felled.begin(), felled.begin() + goodAims, 0.0) / goodAims / there;
  }

 private:
  // The number of enemies plus their remaining hits.
  static double Strength() {
    const StageState now = LevelPlay::CurrentState();
    return now.enemies + now.strength;
  }

  double After(double seconds) {
    play.WaitForOutcome(seconds);
    return Strength();
  }

  double LeftBy(Pull pull) {
    game.Shoot(pull);
    game.RunFor(0.2);
    if (!World::Find<TapTrigger>()) return After(settleTime);
    return std::ranges::min(InForks<double>(tapTimes.size(), 1, [&](std::size_t i) -> double {
      game.RunFor(tapTimes[i]);
      game.Press({1200, 300});
      game.LiftFinger();
      return After(settleTime);
    }));
  }

  Driver& game;
  LevelPlay play;
};

}  // namespace

void CompareWeapons(Driver& game, std::size_t gamesAtOnce) {
  std::vector<const Weapon*> weapons;
  for (const Weapon& each : PlayerProgress::Instance()->weaponsManager.Items) weapons.push_back(&each);
  std::ranges::stable_sort(weapons, {}, &Weapon::price);

  const auto parts = InForks<double>(weapons.size() * targets.size(), gamesAtOnce, [&](std::size_t i) {
    return Range(game).Score(weapons[i / targets.size()]->weaponType, targets[i % targets.size()]);
  });
  fmt::print("{:28}{:>6}{:>6}", "weapon", "price", "shots");
  for (const char* each : targets) fmt::print("{:>9}", each);
  fmt::print("   clearly worse than\n");
  for (std::size_t i = 0; i < weapons.size(); ++i) {
    const auto scoresOf = [&](std::size_t weapon) {
      return std::span(parts).subspan(weapon * targets.size(), targets.size());
    };
    fmt::print("{:28}{:6}{:6}", weapons[i]->weaponType, weapons[i]->price, weapons[i]->maxAmmo);
    for (const double each : scoresOf(i)) fmt::print("{:8.0f}%", 100 * each);
    for (std::size_t cheaper = 0; cheaper < i && !weapons[i]->isSpecial; ++cheaper) {
      if (weapons[cheaper]->isSpecial) continue;  // not sold for gold
      const bool isNeverBetter =
          std::ranges::equal(scoresOf(i), scoresOf(cheaper),
                             [](double mine, double other) { return mine <= other + tolerance; });
      if (isNeverBetter && weapons[i]->maxAmmo <= weapons[cheaper]->maxAmmo)
        fmt::print(" {}", weapons[cheaper]->weaponType);
    }
    fmt::print("\n");
  }
}

}  // namespace quill

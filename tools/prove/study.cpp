#include "tools/prove/study.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <span>

#include "engine/data/random.h"
#include "game/devtools/forks.h"
#include "game/play/level/level_progression.h"
#include "game/profile/progress/played_level.h"

namespace quill {

namespace {

constexpr double settleTime = 12, idleTime = 12;
constexpr int maxRepeats = 3;
constexpr std::size_t maxShots = 6, maxCandidates = 4, chances = 6;
constexpr std::array unsteadiness{0, -2, 2};  // deviations, in angle steps; each is tried with all seeds
constexpr std::size_t trials = chances * unsteadiness.size();

// The aims to try. In the tower all bullets fly straight and at the same speed, but half a degree matters.
struct AimRange {
  double lowestAngle, highestAngle, angleStep;
  double aimError;  // standard deviation of a player's aim, in degrees
  std::vector<double> strengths;
};

const AimRange& AimRangeFor(const std::string& level) {
  static const AimRange usual{-14, 80, 2, 5, {100, 92, 84, 76, 68, 60}}, tower{-70, 80, 0.5, 0.5, {100}};
  return PlayedLevel::FromName(level).IsTower() ? tower : usual;
}

bool IsBetter(const StageState& one, const StageState& other) {
  if ((one.health > 0) != (other.health > 0)) return one.health > 0;
  if (one.enemies != other.enemies) return one.enemies < other.enemies;
  return one.enemies > 0 && one.strength < other.strength;
}

struct Candidate {
  Pull pull;
  double margin = 0;  // share of similarly aimed shots that do at least as well
  int wins = 0;       // number of `trials` with at least as good a result as the first try
  unsigned stars = 0;
};

// The best result that a stage allows without luck, and the pulls that reach it.
struct BestResult {
  StageState end;
  std::vector<Candidate> candidates;
};

// The result of playing a level with the shots (pulls) found so far. If enemies remain in a stage, this also
// contains the next shot for it.
struct NextPull {
  Ending ending = Ending::Crashed;  // NoPull: enemies remain after the stage's last pull
  int stage = 0;
  StageState before, idle;  // idle: after some seconds without a shot
  double share = 0;         // share of all aims that clear the stage with one shot
  unsigned stars = 0;

  StageState best;
  int times = 1;  // number of shots with the chosen pull
  Candidate chosen;
  std::array<Candidate, maxCandidates> candidates{};  // the best pulls, including the chosen one
};

std::vector<Pull> AllPulls(const AimRange& aims) {
  std::vector<Pull> pulls;
  for (const double strength : aims.strengths)
    for (double angle = aims.lowestAngle; angle <= aims.highestAngle; angle += aims.angleStep)
      pulls.push_back({angle, strength});
  return pulls;
}

// Returns 1 for equal pulls and nearly 0 for pulls that differ by much more than `aimError`.
double Similarity(Pull one, Pull other, double aimError) {
  constexpr double percent = 5;
  const Vec2 apart{(one.x - other.x) / aimError, (one.y - other.y) / percent};
  return std::exp(-apart.LengthSquared() / 2);
}

// Returns up to `maxCandidates` clearly different pulls that reach the best result, the most forgiving ones
// first.
std::vector<Candidate> MostForgiving(const std::vector<Pull>& pulls, const std::vector<StageState>& ends,
                                     const StageState& best, double aimError) {
  std::vector<Candidate> all;
  for (std::size_t i = 0; i < pulls.size(); ++i) {
    if (IsBetter(best, ends[i])) continue;
    double near = 0, asGood = 0;
    for (std::size_t k = 0; k < pulls.size(); ++k) {
      const double similarity = Similarity(pulls[i], pulls[k], aimError);
      near += similarity;
      if (!IsBetter(best, ends[k])) asGood += similarity;
    }
    all.push_back({.pull = pulls[i], .margin = asGood / near, .stars = ends[i].stars});
  }
  std::ranges::stable_sort(all, std::greater(), &Candidate::margin);
  constexpr double alike = 0.5;
  std::vector<Candidate> candidates;
  for (const Candidate& each : all) {
    const auto isAlike = [&](const Candidate& candidate) {
      return Similarity(candidate.pull, each.pull, aimError) > alike;
    };
    if (candidates.size() < maxCandidates && std::ranges::none_of(candidates, isAlike))
      candidates.push_back(each);
  }
  return candidates;
}

BestResult FindBestResult(const std::vector<Pull>& pulls, const std::vector<StageState>& ends,
                          double aimError) {
  constexpr double luck = 0.2;  // a smaller margin counts as luck
  std::vector<StageState> order = ends;
  std::ranges::stable_sort(order, IsBetter);
  BestResult best;
  for (const StageState& each : order) {
    if (!best.candidates.empty() && !IsBetter(best.end, each)) continue;
    best = {each, MostForgiving(pulls, ends, each, aimError)};
    if (best.candidates.front().margin > luck) break;
  }
  return best;
}

// Returns by how many degrees the pull's angle can vary in all without a worse result.
template <class TryAll>
double ToleratedAngle(Pull pull, double angleStep, const TryAll& tryAll) {
  constexpr int farthest = 12;  // steps to each side
  std::vector<Pull> pulls;
  for (int i = -farthest; i <= farthest; ++i) pulls.push_back(pull + Vec2{i * angleStep, 0});
  const std::vector<StageState> ends = tryAll(pulls);
  const auto doesAsWell = [&](const StageState& each) { return !IsBetter(ends[farthest], each); };
  const auto middle = ends.begin() + farthest;
  const auto above = std::find_if_not(middle, ends.end(), doesAsWell);
  const auto below = std::find_if_not(std::reverse_iterator(middle), ends.rend(), doesAsWell).base();
  return (above - below) * angleStep;
}

LevelPlay::Chooser ChooserOfStoredPulls(const PullsByStage& pullsByStage) {
  return [&pullsByStage](const Stage&, int shot) -> std::optional<Pull> {
    const std::size_t stage = LevelProgression::Instance()->stageIndex;
    if (stage >= pullsByStage.size() || shot >= static_cast<int>(pullsByStage[stage].size()))
      return std::nullopt;
    return pullsByStage[stage][shot];
  };
}

// Returns the state of the stage after some seconds without a shot.
StageState StateAfterWaiting(Driver& game) {
  return InForks<StageState>(1, 1, [&](std::size_t) {
    game.RunFor(idleTime);
    return LevelPlay::CurrentState();
  })[0];
}

class Student {
 public:
  Student(Driver& game, const std::string& level, std::size_t gamesAtOnce)
      : play(game), game(game), level(level), aims(AimRangeFor(level)), gamesAtOnce(gamesAtOnce) {}

  PullsByStage FindPulls(int seeds) {
    unsigned stars = 0;
    // A pull that is added for one random seed may use up a rocket that another seed needs. So the search
    // only ends when the same pulls have won with every seed, one after another.
    for (int seed = 1, won = 0; won < seeds; seed = seed % seeds + 1, ++won) {
      for (;; won = 0) {
        const NextPull found = InForks<NextPull>(1, 1, [&](std::size_t) { return FindNextPull(seed); })[0];
        if (found.ending == Ending::Won) break;
        pullsByStage.resize(std::max<std::size_t>(pullsByStage.size(), found.stage + 1));
        std::vector<Pull>& pulls = pullsByStage[found.stage];
        if (found.ending != Ending::NoPull || pulls.size() + found.times > maxShots) {
          fmt::print("level {} is NOT WON: {} in stage {}\n", level, Name(found.ending), found.stage + 1);
          return {};
        }
        Tell(found, seed);
        stars |= found.stars;
        pulls.insert(pulls.end(), found.times, found.chosen.pull);
      }
    }
    fmt::print("level {} is won;", level);
    for (int star = 0; star < 3; ++star)
      if (!(stars >> star & 1)) fmt::print(" no shot collected star {};", star + 1);
    fmt::print(" {} of 3 stars can be collected\n", std::popcount(stars));
    return pullsByStage;
  }

 private:
  void Tell(const NextPull& found, int seed) const {
    const auto& [pull, margin, wins, stars] = found.chosen;
    fmt::print("level {} stage {}, {} enemies", level, found.stage + 1, found.before.enemies);
    if (!pullsByStage[found.stage].empty())
      fmt::print(" left with seed {}", seed);
    else if (found.idle != found.before)
      fmt::print(", UNSTABLE: {} after waiting", found.idle.enemies);
    fmt::print(
        ": {}{:g}° at {:g} % leaves {}, as do {:.0f} % of similar aims; works in {} of {} trials; "
        "{:.0f} % of all aims clear the stage\n",
        found.times > 1 ? fmt::format("{} times ", found.times) : "", pull.x, pull.y, found.best.enemies,
        100 * margin, wins, trials, 100 * found.share);
    for (const Candidate& each : found.candidates)
      if (each.margin > 0)
        fmt::print("    {:g}° at {:g} %: {:.0f} % of similar aims, {} of 3 stars\n", each.pull.x, each.pull.y,
                   100 * each.margin, std::popcount(each.stars));
    std::fflush(stdout);
  }

  // Looks for a pull that clears the stage, alone or repeated. If there is none, chooses the pull that leaves
  // the fewest enemies.
  NextPull FindNextPull(int seed) {
    NextPull found;
    Random::Seed(seed);
    found.ending =
        play.Enter(level) ? play.Play(ChooserOfStoredPulls(pullsByStage), settleTime) : Ending::Stuck;
    found.stage = LevelProgression::Instance()->stageIndex;
    if (found.ending != Ending::NoPull) return found;
    found.before = LevelPlay::CurrentState();
    found.idle = StateAfterWaiting(game);

    const std::vector<Pull> pulls = AllPulls(aims);
    std::vector<Candidate> candidates;
    for (int times = 1; times <= maxRepeats && !found.best.IsCleared(); ++times) {
      const auto ends =
          InForks<StageState>(pulls.size(), gamesAtOnce, [&](std::size_t i) { return Try(pulls[i], times); });
      for (const StageState& each : ends) found.stars |= each.stars;
      if (times == 1)
        found.share = static_cast<double>(std::ranges::count_if(ends, &StageState::IsCleared)) / ends.size();
      BestResult best = FindBestResult(pulls, ends, aims.aimError);
      if (!IsBetter(best.end, found.best)) continue;
      found.best = best.end;
      found.times = times;
      candidates = std::move(best.candidates);
    }
    std::ranges::copy(candidates, found.candidates.begin());
    found.chosen = Steadiest(std::move(candidates), found);
    return found;
  }

  Candidate Steadiest(std::vector<Candidate> candidates, const NextPull& found) {
    const auto ends = InForks<StageState>(candidates.size() * trials, gamesAtOnce, [&](std::size_t i) {
      Random::Seed(i % chances + 1);
      return Try(candidates[i / trials].pull + Vec2{unsteadiness[i % trials / chances] * aims.angleStep, 0},
                 found.times);
    });
    for (std::size_t i = 0; i < ends.size(); ++i)
      candidates[i / trials].wins += ends[i].health > 0 && !IsBetter(found.best, ends[i]);
    return *std::ranges::max_element(candidates, {}, &Candidate::wins);
  }

  StageState Try(Pull pull, int times) {
    for (StageState now;;) {
      game.Shoot(pull);
      now = play.WaitForOutcome(settleTime);
      if (--times == 0 || now.enemies == 0 || !play.WaitUntilReady()) return now;
    }
  }

  LevelPlay play;
  Driver& game;
  std::string level;
  const AimRange& aims;
  std::size_t gamesAtOnce;
  PullsByStage pullsByStage;
};

// How difficult each stage of a level is, measured with the winning pulls from the level's file.
struct Measures {
  static constexpr std::size_t maxStages = 6;
  Ending ending = Ending::Crashed;
  unsigned stars = 0;
  bool isCalm = true;
  std::size_t stages = 0;
  std::array<int, maxStages> shots{};
  std::array<double, maxStages> width{}, share{};
};

Measures MeasureDifficulty(Driver& game, const std::string& level, std::size_t gamesAtOnce) {
  Random::Seed(1);
  Measures all;
  LevelPlay play(game);
  const AimRange& aims = AimRangeFor(level);
  const auto tryAll = [&](const std::vector<Pull>& pulls) {
    const auto ends = InForks<StageState>(pulls.size(), gamesAtOnce, [&](std::size_t i) {
      game.Shoot(pulls[i]);
      return play.WaitForOutcome(settleTime);
    });
    for (const StageState& each : ends) all.stars |= each.stars;
    return ends;
  };
  const auto measure = [&](const Stage& stage, int shot) {
    const std::optional<Pull> pull = LevelPlay::RecordedPull(stage, shot);
    if (!pull) return pull;
    const std::size_t now = LevelProgression::Instance()->stageIndex;
    const double width = ToleratedAngle(*pull, aims.angleStep, tryAll);
    all.shots[now] = shot + 1;
    all.width[now] = shot == 0 ? width : std::min(width, all.width[now]);
    if (shot > 0) return pull;
    all.stages = now + 1;
    all.isCalm &= StateAfterWaiting(game) == LevelPlay::CurrentState();
    const std::vector<StageState> ends = tryAll(AllPulls(aims));
    all.share[now] = 100.0 * std::ranges::count_if(ends, &StageState::IsCleared) / ends.size();
    return pull;
  };
  all.ending = play.Enter(level) ? play.Play(measure, settleTime) : Ending::Stuck;
  return all;
}

}  // namespace

PullsByStage FindWinningPulls(Driver& game, const std::string& level, int seeds, std::size_t gamesAtOnce) {
  return Student(game, level, gamesAtOnce).FindPulls(seeds);
}

void PrintDifficulty(Driver& game, const std::vector<std::string>& levels, std::size_t gamesAtOnce) {
  fmt::print("|level|shots|width °|share %|stars|calm|ends|\n|---|---|---|---|---|---|---|\n");
  for (const std::string& level : levels) {
    const auto found =
        InForks<Measures>(1, 1, [&](std::size_t) { return MeasureDifficulty(game, level, gamesAtOnce); })[0];
    const auto row = [&](const auto& values) {
      return fmt::join(std::span(values).first(found.stages), " ");
    };
    fmt::print("|{}|{}|{:g}|{:.0f}|{}|{}|{}|\n", level, row(found.shots), row(found.width), row(found.share),
               std::popcount(found.stars), found.isCalm ? "yes" : "NO", Name(found.ending));
    std::fflush(stdout);
  }
}

}  // namespace quill

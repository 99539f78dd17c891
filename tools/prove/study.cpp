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
struct Aims {
  double lowestAngle, highestAngle, angleStep;
  double slip;  // standard deviation of a player's aim, in degrees
  std::vector<double> strengths;
};

const Aims& AimsOf(const std::string& level) {
  static const Aims usual{-14, 80, 2, 5, {100, 92, 84, 76, 68, 60}}, tower{-70, 80, 0.5, 0.5, {100}};
  return PlayedLevel::FromName(level).IsTower() ? tower : usual;
}

bool IsBetter(const Standing& one, const Standing& other) {
  if ((one.health > 0) != (other.health > 0)) return one.health > 0;
  if (one.enemies != other.enemies) return one.enemies < other.enemies;
  return one.enemies > 0 && one.strength < other.strength;
}

struct Candidate {
  Pull pull;
  double margin = 0;  // share of similar pulls that do as well
  int wins = 0;       // number of trials that did as well
  unsigned stars = 0;
};

// The best result that a stage allows without luck, and the pulls that reach it.
struct Prospect {
  Standing end;
  std::vector<Candidate> candidates;
};

// What one shot more can achieve after the pulls found so far.
struct Survey {
  Ending ending = Ending::Crashed;  // NoPull: the stage needs another pull
  int stage = 0;
  Standing before, idle;  // idle: after some seconds without a shot
  double share = 0;       // share of all aims that clear the stage with one shot
  unsigned stars = 0;

  Standing best;
  int times = 1;  // how often the same pull is repeated
  Candidate chosen;
  std::array<Candidate, maxCandidates> candidates{};  // the best pulls, including the chosen one
};

std::vector<Pull> AllPulls(const Aims& aims) {
  std::vector<Pull> pulls;
  for (const double strength : aims.strengths)
    for (double angle = aims.lowestAngle; angle <= aims.highestAngle; angle += aims.angleStep)
      pulls.push_back({angle, strength});
  return pulls;
}

// Similarity of two pulls, given a player's inaccuracy: 1 if they are equal, near 0 if they are very
// different.
double Nearness(Pull one, Pull other, double slip) {
  constexpr double percent = 5;
  const Vec2 apart{(one.x - other.x) / slip, (one.y - other.y) / percent};
  return std::exp(-apart.LengthSquared() / 2);
}

// Returns up to `maxCandidates` clearly different pulls that reach the best result, those first that forgive
// the largest errors.
std::vector<Candidate> MostForgiving(const std::vector<Pull>& pulls, const std::vector<Standing>& ends,
                                     const Standing& best, double slip) {
  std::vector<Candidate> all;
  for (std::size_t i = 0; i < pulls.size(); ++i) {
    if (IsBetter(best, ends[i])) continue;
    double near = 0, asGood = 0;
    for (std::size_t k = 0; k < pulls.size(); ++k) {
      const double nearness = Nearness(pulls[i], pulls[k], slip);
      near += nearness;
      if (!IsBetter(best, ends[k])) asGood += nearness;
    }
    all.push_back({.pull = pulls[i], .margin = asGood / near, .stars = ends[i].stars});
  }
  std::ranges::stable_sort(all, std::greater(), &Candidate::margin);
  constexpr double alike = 0.5;
  std::vector<Candidate> candidates;
  for (const Candidate& each : all) {
    const auto isAlike = [&](const Candidate& candidate) {
      return Nearness(candidate.pull, each.pull, slip) > alike;
    };
    if (candidates.size() < maxCandidates && std::ranges::none_of(candidates, isAlike))
      candidates.push_back(each);
  }
  return candidates;
}

Prospect BestProspect(const std::vector<Pull>& pulls, const std::vector<Standing>& ends, double slip) {
  constexpr double luck = 0.2;  // a smaller margin counts as luck
  std::vector<Standing> order = ends;
  std::ranges::stable_sort(order, IsBetter);
  Prospect best;
  for (const Standing& each : order) {
    if (!best.candidates.empty() && !IsBetter(best.end, each)) continue;
    best = {each, MostForgiving(pulls, ends, each, slip)};
    if (best.candidates.front().margin > luck) break;
  }
  return best;
}

// Returns the range of angles around the pull, in degrees, that do as well.
template <class TryAll>
double WidthOf(Pull pull, double angleStep, const TryAll& tryAll) {
  constexpr int farthest = 12;  // steps to each side
  std::vector<Pull> pulls;
  for (int i = -farthest; i <= farthest; ++i) pulls.push_back(pull + Vec2{i * angleStep, 0});
  const std::vector<Standing> ends = tryAll(pulls);
  const auto doesAsWell = [&](const Standing& each) { return !IsBetter(ends[farthest], each); };
  const auto middle = ends.begin() + farthest;
  const auto above = std::find_if_not(middle, ends.end(), doesAsWell);
  const auto below = std::find_if_not(std::reverse_iterator(middle), ends.rend(), doesAsWell).base();
  return (above - below) * angleStep;
}

LevelPlay::Chooser ByBook(const Book& book) {
  return [&book](const Stage&, int shot) -> std::optional<Pull> {
    const std::size_t stage = LevelProgression::Instance()->stageIndex;
    if (stage >= book.size() || shot >= static_cast<int>(book[stage].size())) return std::nullopt;
    return book[stage][shot];
  };
}

// Returns the state of the stage after some seconds without a shot.
Standing AWhileLater(Driver& game) {
  return InForks<Standing>(1, 1, [&](std::size_t) {
    game.Frames(idleTime);
    return LevelPlay::Now();
  })[0];
}

class Student {
 public:
  Student(Driver& game, const std::string& level, std::size_t atOnce)
      : play(game), game(game), level(level), aims(AimsOf(level)), atOnce(atOnce) {}

  Book Learn(int seeds) {
    unsigned stars = 0;
    // A pull added for one seed may make another run out of rockets. So all seeds must win in a row without a
    // change.
    for (int seed = 1, won = 0; won < seeds; seed = seed % seeds + 1, ++won) {
      for (;; won = 0) {
        const Survey survey = InForks<Survey>(1, 1, [&](std::size_t) { return LookAround(seed); })[0];
        if (survey.ending == Ending::Won) break;
        book.resize(std::max<std::size_t>(book.size(), survey.stage + 1));
        std::vector<Pull>& pulls = book[survey.stage];
        if (survey.ending != Ending::NoPull || pulls.size() + survey.times > maxShots) {
          fmt::print("level {} is NOT WON: {} in stage {}\n", level, Name(survey.ending), survey.stage + 1);
          return {};
        }
        Tell(survey, seed);
        stars |= survey.stars;
        pulls.insert(pulls.end(), survey.times, survey.chosen.pull);
      }
    }
    fmt::print("level {} is won;", level);
    for (int star = 0; star < 3; ++star)
      if (!(stars >> star & 1)) fmt::print(" no shot collected star {};", star + 1);
    fmt::print(" {} of 3 stars can be collected\n", std::popcount(stars));
    return book;
  }

 private:
  void Tell(const Survey& survey, int seed) const {
    const auto& [pull, margin, wins, stars] = survey.chosen;
    fmt::print("level {} stage {}, {} enemies", level, survey.stage + 1, survey.before.enemies);
    if (!book[survey.stage].empty())
      fmt::print(" left with seed {}", seed);
    else if (survey.idle != survey.before)
      fmt::print(", UNSTABLE: {} after waiting", survey.idle.enemies);
    fmt::print(
        ": {}{:g}° at {:g} % leaves {}, as do {:.0f} % of similar aims; works in {} of {} trials; "
        "{:.0f} % of all aims clear the stage\n",
        survey.times > 1 ? fmt::format("{} times ", survey.times) : "", pull.x, pull.y, survey.best.enemies,
        100 * margin, wins, trials, 100 * survey.share);
    for (const Candidate& each : survey.candidates)
      if (each.margin > 0)
        fmt::print("    {:g}° at {:g} %: {:.0f} % of similar aims, {} of 3 stars\n", each.pull.x, each.pull.y,
                   100 * each.margin, std::popcount(each.stars));
    std::fflush(stdout);
  }

  // Looks for a pull that clears the stage, if necessary by repeating it, else for the one that leaves the
  // fewest enemies.
  Survey LookAround(int seed) {
    Survey survey;
    Random::Seed(seed);
    survey.ending = play.Enter(level) ? play.Play(ByBook(book), settleTime) : Ending::Stuck;
    survey.stage = LevelProgression::Instance()->stageIndex;
    if (survey.ending != Ending::NoPull) return survey;
    survey.before = LevelPlay::Now();
    survey.idle = AWhileLater(game);

    const std::vector<Pull> pulls = AllPulls(aims);
    std::vector<Candidate> candidates;
    for (int times = 1; times <= maxRepeats && !survey.best.IsCleared(); ++times) {
      const auto ends =
          InForks<Standing>(pulls.size(), atOnce, [&](std::size_t i) { return Try(pulls[i], times); });
      for (const Standing& each : ends) survey.stars |= each.stars;
      if (times == 1)
        survey.share = static_cast<double>(std::ranges::count_if(ends, &Standing::IsCleared)) / ends.size();
      Prospect best = BestProspect(pulls, ends, aims.slip);
      if (!IsBetter(best.end, survey.best)) continue;
      survey.best = best.end;
      survey.times = times;
      candidates = std::move(best.candidates);
    }
    std::ranges::copy(candidates, survey.candidates.begin());
    survey.chosen = Steadiest(std::move(candidates), survey);
    return survey;
  }

  Candidate Steadiest(std::vector<Candidate> candidates, const Survey& survey) {
    const auto ends = InForks<Standing>(candidates.size() * trials, atOnce, [&](std::size_t i) {
      Random::Seed(i % chances + 1);
      return Try(candidates[i / trials].pull + Vec2{unsteadiness[i % trials / chances] * aims.angleStep, 0},
                 survey.times);
    });
    for (std::size_t i = 0; i < ends.size(); ++i)
      candidates[i / trials].wins += ends[i].health > 0 && !IsBetter(survey.best, ends[i]);
    return *std::ranges::max_element(candidates, {}, &Candidate::wins);
  }

  Standing Try(Pull pull, int times) {
    for (Standing now;;) {
      game.Shoot(pull);
      now = play.Settle(settleTime);
      if (--times == 0 || now.enemies == 0 || !play.WaitUntilReady()) return now;
    }
  }

  LevelPlay play;
  Driver& game;
  std::string level;
  const Aims& aims;
  std::size_t atOnce;
  Book book;
};

// Measurements of the pulls in a level's file, stage by stage.
struct Measures {
  static constexpr std::size_t maxStages = 6;
  Ending ending = Ending::Crashed;
  unsigned stars = 0;
  bool isCalm = true;
  std::size_t stages = 0;
  std::array<int, maxStages> shots{};
  std::array<double, maxStages> width{}, share{};
};

Measures Measure(Driver& game, const std::string& level, std::size_t atOnce) {
  Random::Seed(1);
  Measures all;
  LevelPlay play(game);
  const Aims& aims = AimsOf(level);
  const auto tryAll = [&](const std::vector<Pull>& pulls) {
    const auto ends = InForks<Standing>(pulls.size(), atOnce, [&](std::size_t i) {
      game.Shoot(pulls[i]);
      return play.Settle(settleTime);
    });
    for (const Standing& each : ends) all.stars |= each.stars;
    return ends;
  };
  const auto measure = [&](const Stage& stage, int shot) {
    const std::optional<Pull> pull = LevelPlay::RecordedPull(stage, shot);
    if (!pull) return pull;
    const std::size_t now = LevelProgression::Instance()->stageIndex;
    const double width = WidthOf(*pull, aims.angleStep, tryAll);
    all.shots[now] = shot + 1;
    all.width[now] = shot == 0 ? width : std::min(width, all.width[now]);
    if (shot > 0) return pull;
    all.stages = now + 1;
    all.isCalm &= AWhileLater(game) == LevelPlay::Now();
    const std::vector<Standing> ends = tryAll(AllPulls(aims));
    all.share[now] = 100.0 * std::ranges::count_if(ends, &Standing::IsCleared) / ends.size();
    return pull;
  };
  all.ending = play.Enter(level) ? play.Play(measure, settleTime) : Ending::Stuck;
  return all;
}

}  // namespace

Book StudyLevel(Driver& game, const std::string& level, int seeds, std::size_t atOnce) {
  return Student(game, level, atOnce).Learn(seeds);
}

void MeasureLevels(Driver& game, const std::vector<std::string>& levels, std::size_t atOnce) {
  fmt::print("|level|shots|width °|share %|stars|calm|ends|\n|---|---|---|---|---|---|---|\n");
  for (const std::string& level : levels) {
    const auto found = InForks<Measures>(1, 1, [&](std::size_t) { return Measure(game, level, atOnce); })[0];
    const auto row = [&](const auto& values) {
      return fmt::join(std::span(values).first(found.stages), " ");
    };
    fmt::print("|{}|{}|{:g}|{:.0f}|{}|{}|{}|\n", level, row(found.shots), row(found.width), row(found.share),
               std::popcount(found.stars), found.isCalm ? "yes" : "NO", Name(found.ending));
    std::fflush(stdout);
  }
}

}  // namespace quill

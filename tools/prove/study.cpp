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
#include "game/profile/progress/played.h"

namespace quill {

namespace {

constexpr double settleTime = 12, idleTime = 12;
constexpr int mostRepeats = 3;
constexpr std::size_t mostShots = 6, mostWays = 4, chances = 6;
constexpr std::array unsteadiness{0, -2, 2};  // steps of an aim, each tried with all chances
constexpr std::size_t trials = chances * unsteadiness.size();

// What is tried. In the tower every bullet flies straight and as fast, but half a degree decides.
struct Aims {
  double lowestAngle, highestAngle, angleStep;
  double slip;  // degrees by which a hand misses
  std::vector<double> strengths;
};

const Aims& AimsOf(const std::string& level) {
  static const Aims usual{-14, 80, 2, 5, {100, 92, 84, 76, 68, 60}}, tower{-70, 80, 0.5, 0.5, {100}};
  return Played::Named(level).IsTower() ? tower : usual;
}

bool IsBetter(const Standing& one, const Standing& other) {
  if ((one.health > 0) != (other.health > 0)) return one.health > 0;
  if (one.enemies != other.enemies) return one.enemies < other.enemies;
  return one.enemies > 0 && one.strength < other.strength;
}

struct Way {
  Pull pull;
  double margin = 0;  // share of those near it that do as well
  int wins = 0;       // of all trials
  unsigned stars = 0;
};

// What a stage can come to by something else than luck, and how.
struct Prospect {
  Standing end;
  std::vector<Way> ways;
};

// What can be done where the book ends.
struct Survey {
  Ending ending = Ending::Crashed;  // NoPull: there is more to do
  int stage = 0;
  Standing before, idle;  // idle: after a while in which nobody shot
  double share = 0;       // of all aims that clear the stage at once
  unsigned stars = 0;

  Standing best;
  int times = 1;  // that the same pull is repeated for it
  Way chosen;
  std::array<Way, mostWays> ways{};  // that do as well, the chosen one among them
};

std::vector<Pull> AllPulls(const Aims& aims) {
  std::vector<Pull> pulls;
  for (const double strength : aims.strengths)
    for (double angle = aims.lowestAngle; angle <= aims.highestAngle; angle += aims.angleStep)
      pulls.push_back({angle, strength});
  return pulls;
}

// How near to each other two pulls are for an unsteady hand: 1 for the same, 0 for very different ones.
double Nearness(Pull one, Pull other, double slip) {
  constexpr double percent = 5;
  const Vec2 apart{(one.x - other.x) / slip, (one.y - other.y) / percent};
  return std::exp(-apart.LengthSquared() / 2);
}

// What somebody chooses who knows how unsteady his hand is.
std::vector<Way> MostForgiving(const std::vector<Pull>& pulls, const std::vector<Standing>& ends,
                               const Standing& best, double slip) {
  std::vector<Way> all;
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
  std::ranges::stable_sort(all, std::greater(), &Way::margin);
  constexpr double alike = 0.5;
  std::vector<Way> ways;
  for (const Way& each : all) {
    const auto isAlike = [&](const Way& way) { return Nearness(way.pull, each.pull, slip) > alike; };
    if (ways.size() < mostWays && std::ranges::none_of(ways, isAlike)) ways.push_back(each);
  }
  return ways;
}

Prospect BestProspect(const std::vector<Pull>& pulls, const std::vector<Standing>& ends, double slip) {
  constexpr double luck = 0.2;  // a margin that nobody counts on
  std::vector<Standing> order = ends;
  std::ranges::stable_sort(order, IsBetter);
  Prospect best;
  for (const Standing& each : order) {
    if (!best.ways.empty() && !IsBetter(best.end, each)) continue;
    best = {each, MostForgiving(pulls, ends, each, slip)};
    if (best.ways.front().margin > luck) break;
  }
  return best;
}

// How far the pull can be missed, and does as well.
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

// How the stage stands when nobody shoots.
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
    // What helps one seed may cost another its rockets: done is done when all have won in a row.
    for (int seed = 1, won = 0; won < seeds; seed = seed % seeds + 1, ++won) {
      for (;; won = 0) {
        const Survey survey = InForks<Survey>(1, 1, [&](std::size_t) { return LookAround(seed); })[0];
        if (survey.ending == Ending::Won) break;
        book.resize(std::max<std::size_t>(book.size(), survey.stage + 1));
        std::vector<Pull>& pulls = book[survey.stage];
        if (survey.ending != Ending::NoPull || pulls.size() + survey.times > mostShots) {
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
      if (!(stars >> star & 1)) fmt::print(" no shot took star {};", star + 1);
    fmt::print(" {} of 3 stars fell to some shot\n", std::popcount(stars));
    return book;
  }

 private:
  void Tell(const Survey& survey, int seed) const {
    const auto& [pull, margin, wins, stars] = survey.chosen;
    fmt::print("level {} stage {}, {} enemies", level, survey.stage + 1, survey.before.enemies);
    if (!book[survey.stage].empty())
      fmt::print(" left under seed {}", seed);
    else if (survey.idle != survey.before)
      fmt::print(", NOT CALM: {} a while later", survey.idle.enemies);
    fmt::print(
        ": {}{:g}° at {:g} % leaves {}, as do {:.0f} % near it; steady in {} of {}; "
        "{:.0f} % of all aims clear it\n",
        survey.times > 1 ? fmt::format("{} times ", survey.times) : "", pull.x, pull.y, survey.best.enemies,
        100 * margin, wins, trials, 100 * survey.share);
    for (const Way& each : survey.ways)
      if (each.margin > 0)
        fmt::print("    {:g}° at {:g} %: {:.0f} % near it, takes {}\n", each.pull.x, each.pull.y,
                   100 * each.margin, std::popcount(each.stars));
    std::fflush(stdout);
  }

  // What clears the stage, if need be by the same shot again and again; else what leaves the fewest.
  Survey LookAround(int seed) {
    Survey survey;
    Random::Seed(seed);
    survey.ending = play.Enter(level) ? play.Play(ByBook(book), settleTime) : Ending::Stuck;
    survey.stage = LevelProgression::Instance()->stageIndex;
    if (survey.ending != Ending::NoPull) return survey;
    survey.before = LevelPlay::Now();
    survey.idle = AWhileLater(game);

    const std::vector<Pull> pulls = AllPulls(aims);
    std::vector<Way> ways;
    for (int times = 1; times <= mostRepeats && !survey.best.IsCleared(); ++times) {
      const auto ends =
          InForks<Standing>(pulls.size(), atOnce, [&](std::size_t i) { return Try(pulls[i], times); });
      for (const Standing& each : ends) survey.stars |= each.stars;
      if (times == 1)
        survey.share = static_cast<double>(std::ranges::count_if(ends, &Standing::IsCleared)) / ends.size();
      Prospect best = BestProspect(pulls, ends, aims.slip);
      if (!IsBetter(best.end, survey.best)) continue;
      survey.best = best.end;
      survey.times = times;
      ways = std::move(best.ways);
    }
    std::ranges::copy(ways, survey.ways.begin());
    survey.chosen = Steadiest(std::move(ways), survey);
    return survey;
  }

  Way Steadiest(std::vector<Way> ways, const Survey& survey) {
    const auto ends = InForks<Standing>(ways.size() * trials, atOnce, [&](std::size_t i) {
      Random::Seed(i % chances + 1);
      return Try(ways[i / trials].pull + Vec2{unsteadiness[i % trials / chances] * aims.angleStep, 0},
                 survey.times);
    });
    for (std::size_t i = 0; i < ends.size(); ++i)
      ways[i / trials].wins += ends[i].health > 0 && !IsBetter(survey.best, ends[i]);
    return *std::ranges::max_element(ways, {}, &Way::wins);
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

// How the pulls in a level's file do, stage by stage.
struct Measures {
  static constexpr std::size_t mostStages = 6;
  Ending ending = Ending::Crashed;
  unsigned stars = 0;
  bool isCalm = true;
  std::size_t stages = 0;
  std::array<int, mostStages> shots{};
  std::array<double, mostStages> width{}, share{};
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
    const std::optional<Pull> pull = LevelPlay::ByTheBook(stage, shot);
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

#include "tools/prove/inspection.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <array>
#include <numeric>
#include <span>
#include <sstream>

#include "engine/data/random.h"
#include "engine/object/world.h"
#include "engine/render/screen.h"
#include "engine/render/sprite.h"
#include "engine/render/texture.h"
#include "game/devtools/forks.h"
#include "game/play/level/level_progression.h"
#include "tools/prove/level_play.h"

namespace quill {

void TakePictures(Driver& game, const Levels& levels, const std::filesystem::path& folder) {
  std::filesystem::create_directories(folder);
  LevelPlay play(game);
  for (const std::string& level : levels) {
    int stage = 0;
    const auto capture = [&](int shot) {
      const std::string name = fmt::format("{}-{}{:c}.png", level, stage, 'a' + shot);
      Screen::Capture().SavePng(folder / name);
    };
    int shots = 0;
    const auto choose = [&](const Stage& now, int shot) {
      stage = LevelProgression::Instance()->stageIndex + 1;
      capture(shots = shot);
      return LevelPlay::RecordedPull(now, shot);
    };
    const Ending ending = play.Enter(level) ? play.Play(choose, LevelPlay::patience) : Ending::Stuck;
    capture(shots + 1);
    fmt::print("level {}: {}\n", level, Name(ending));
  }
}

namespace {

// The problems found in one stage, each with the number of games in which it was found.
class Findings {
 public:
  void Add(const std::string& finding) {
    const auto known =
        std::ranges::find(all, What(finding), [](const auto& each) { return What(each.first); });
    if (known == all.end())
      all.emplace_back(finding, 1);
    else
      ++known->second;
  }
  // A finding that something "never" happens may be chance. Drops such findings unless more than half of the
  // games, and at least two, report them.
  void DropBadLuck(std::size_t games) {
    std::erase_if(all, [&](const auto& each) {
      return each.first.find(" never ") != std::string::npos &&
             each.second <= std::max<std::size_t>(games / 2, 1);
    });
  }
  void Print(const std::string& where, std::size_t games) const {
    for (const auto& [finding, times] : all)
      fmt::print("{}: {}{}\n", where, finding, games > 1 ? fmt::format(", {} of {}", times, games) : "");
  }
  bool AreNone() const { return all.empty(); }

 private:
  static std::string_view What(std::string_view finding) { return finding.substr(0, finding.find(" (")); }

  std::vector<std::pair<std::string, std::size_t>> all;
};

}  // namespace

bool InspectStages(Driver& game, const Levels& levels, std::size_t seeds, std::size_t gamesAtOnce,
                   Inspection inspect) {
  constexpr std::size_t maxStages = 6, longest = 1200;
  struct Lines {
    char text[longest] = "the game crashes";  // replaced unless the process crashes
  };
  struct Seen {
    Lines stages[maxStages];
    std::size_t count = 0;
    bool areAll = false;
  };
  const auto inspectInACopy = [&] {
    return InForks<Lines>(1, 1, [&](std::size_t) {
      Lines lines{""};
      fmt::format("{}", fmt::join(inspect(game), "\n")).copy(lines.text, longest - 1);
      return lines;
    })[0];
  };
  const auto games = InForks<Seen>(levels.size() * seeds, gamesAtOnce, [&](std::size_t i) {
    Random::Seed(i % seeds + 1);
    LevelPlay play(game);
    Seen seen;
    if (!play.Enter(levels[i / seeds])) return seen;
    const LevelProgression& level = *LevelProgression::Instance();
    do {
      seen.stages[seen.count++] = inspectInACopy();
      seen.areAll = seen.count == level._stages.size();
    } while (!seen.areAll && play.SkipStage());
    return seen;
  });
  bool areWithoutFindings = true;
  for (std::size_t i = 0; i < levels.size(); ++i) {
    std::array<Findings, maxStages + 1> found;  // one per stage, and one for the whole level
    for (const Seen& seen : std::span(games).subspan(i * seeds, seeds)) {
      for (std::size_t stage = 0; stage < seen.count; ++stage) {
        std::istringstream lines(seen.stages[stage].text);
        for (std::string line; std::getline(lines, line);) found[stage].Add(line);
      }
      if (!seen.areAll) found.back().Add("the stored pulls don't reach the last stage");
    }
    for (Findings& each : found) each.DropBadLuck(seeds);
    for (std::size_t stage = 0; stage < maxStages; ++stage)
      found[stage].Print(fmt::format("level {} stage {}", levels[i], stage + 1), seeds);
    found.back().Print("level " + levels[i], seeds);
    areWithoutFindings &= std::ranges::all_of(found, &Findings::AreNone);
  }
  return areWithoutFindings;
}

void MeasureAndPrintSpeed(Driver& game, const Levels& levels, std::size_t gamesAtOnce) {
  struct Speed {
    double load = 0, slow = 0, slowest = 0;  // milliseconds
  };
  constexpr std::size_t plays = 3;  // the fastest run counts, since other programs may slow one down
  const auto all = InForks<Speed>(levels.size() * plays, gamesAtOnce, [&](std::size_t i) -> Speed {
    Random::Seed(1);
    LevelPlay play(game);
    const std::size_t before = game.FrameTimes().size();
    game.RequestLevel(levels[i / plays]);
    game.Until(20,
               [] { return LevelProgression::Instance() && LevelProgression::Instance()->IsInitialized; });
    const std::size_t loaded = game.FrameTimes().size();
    const bool isReady = play.WaitUntilReady();
    const std::size_t ready = game.FrameTimes().size();
    if (isReady) play.Play(LevelPlay::RecordedPull, LevelPlay::patience);
    std::vector<float> frames = game.FrameTimes();
    const double load = std::accumulate(frames.begin() + before, frames.begin() + loaded, 0.0);
    frames.erase(frames.begin(), frames.begin() + ready);
    if (frames.empty()) return {load};
    std::ranges::sort(frames);
    return {load, frames[frames.size() * 99 / 100], frames.back()};
  });
  const auto print = [&](const char* what, double Speed::*time) {
    std::vector<std::pair<double, std::string>> order;
    for (std::size_t i = 0; i < levels.size(); ++i) {
      const auto of = std::span(all).subspan(i * plays, plays);
      order.emplace_back(std::ranges::min(of, {}, time).*time, levels[i]);
    }
    std::ranges::sort(order, std::greater());
    fmt::print("{}, in ms:", what);
    constexpr std::size_t shown = 8;
    for (const auto& [milliseconds, level] : std::span(order).first(std::min(shown, order.size())))
      fmt::print(" {} {:.2f};", level, milliseconds);
    fmt::print(" median {:.2f}\n", order[order.size() / 2].first);
  };
  print("loading time", &Speed::load);
  print("frame time, 99th percentile", &Speed::slow);
  print("longest frame after the postman can aim", &Speed::slowest);
}

void PrintMemory(Driver& game, const Levels& levels) {
  constexpr double secondsEach = 7;
  LevelPlay play(game);
  for (const std::string& level : levels) {
    if (!play.Enter(level)) continue;
    game.RunFor(secondsEach);
    fmt::print("level {}: {} MB of pictures\n", level, Sprites::LoadedBytes() / 1'000'000);
    std::fflush(stdout);
  }
}

}  // namespace quill

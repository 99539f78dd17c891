#include "tools/prove/inspection.h"

#include <fmt/format.h>

#include <algorithm>
#include <numeric>

#include "engine/data/random.h"
#include "engine/object/world.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/render/sprite.h"
#include "game/play/course/collectible.h"
#include "game/play/level/level_progression.h"
#include "tools/prove/forks.h"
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
      return LevelPlay::ByTheBook(now, shot);
    };
    const Ending ending = play.Enter(level) ? play.Play(choose, LevelPlay::patience) : Ending::Stuck;
    capture(shots + 1);
    fmt::print("level {}: {}\n", level, Name(ending));
  }
}

bool AreAllInView(Driver& game, const Levels& levels, std::size_t atOnce) {
  struct Hidden {
    int enemies = 0, stars = 0, stage = 0;  // the last such stage
  };
  const auto all = InForks<Hidden>(levels.size(), atOnce, [&](std::size_t i) {
    Random::Seed(1);
    LevelPlay play(game);
    Hidden hidden;
    const auto isHidden = [](const SceneObject& object) {
      return !Camera::Main()->View().Contains(object.Position());
    };
    const auto look = [&](const Stage& stage, int shot) {
      if (shot == 0) {
        int enemies = 0, stars = 0;
        for (const Ref<Foe>& each : LevelProgression::Instance()->GetAliveEnemies())
          enemies += isHidden(each->Object());
        for (const Collectible* each : World::FindAll<Collectible>()) stars += isHidden(each->Object());
        if (enemies + stars > 0)
          hidden = {hidden.enemies + enemies, hidden.stars + stars,
                    LevelProgression::Instance()->stageIndex + 1};
      }
      return LevelPlay::ByTheBook(stage, shot);
    };
    if (play.Enter(levels[i])) play.Play(look, LevelPlay::patience);
    return hidden;
  });
  for (std::size_t i = 0; i < levels.size(); ++i)
    if (const Hidden& each = all[i]; each.stage > 0)
      fmt::print("level {}: {} enemies and {} stars out of sight, last in stage {}\n", levels[i],
                 each.enemies, each.stars, each.stage);
  return std::ranges::none_of(all, [](const Hidden& each) { return each.stage > 0; });
}

void ShowSpeed(Driver& game, const Levels& levels, std::size_t atOnce) {
  struct Speed {
    double load = 0, frame = 0;  // milliseconds
  };
  const auto speeds = InForks<Speed>(levels.size(), atOnce, [&](std::size_t i) -> Speed {
    Random::Seed(1);
    LevelPlay play(game);
    const std::size_t before = game.FrameTimes().size();
    game.EnterLevel(levels[i]);
    game.Until(20,
               [] { return LevelProgression::Instance() && LevelProgression::Instance()->IsInitialized; });
    const std::size_t loaded = game.FrameTimes().size();
    if (play.WaitUntilReady()) play.Play(LevelPlay::ByTheBook, LevelPlay::patience);
    std::vector<float> frames = game.FrameTimes();
    const double load = std::accumulate(frames.begin() + before, frames.begin() + loaded, 0.0);
    frames.erase(frames.begin(), frames.begin() + loaded);
    const auto slow = frames.begin() + frames.size() * 99 / 100;
    std::ranges::nth_element(frames, slow);
    return {load, *slow};
  });
  const auto print = [&](const char* what, double Speed::*time) {
    std::vector<std::size_t> order(levels.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::sort(order, std::greater(), [&](std::size_t i) { return speeds[i].*time; });
    fmt::print("{}, in ms:", what);
    constexpr std::size_t shown = 8;
    for (std::size_t i = 0; i < std::min(shown, order.size()); ++i)
      fmt::print(" {} {:.2f};", levels[order[i]], speeds[order[i]].*time);
    fmt::print(" half of all below {:.2f}\n", speeds[order[order.size() / 2]].*time);
  };
  print("to load", &Speed::load);
  print("99 of 100 frames are faster than", &Speed::frame);
}

void ShowMemory(Driver& game, const Levels& levels) {
  constexpr double secondsEach = 7;
  LevelPlay play(game);
  for (const std::string& level : levels) {
    if (!play.Enter(level)) continue;
    game.Frames(secondsEach);
    fmt::print("level {}: {} MB of pictures\n", level, Sprites::LoadedBytes() / 1'000'000);
    std::fflush(stdout);
  }
}

}  // namespace quill

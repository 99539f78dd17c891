// Plays a level and reports the CPU time that its frames take on this thread. Other programs and the graphics
// driver don't count.
#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/data/random.h"
#include "engine/frame.h"
#include "engine/object/world.h"
#include "engine/physics/layers.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/frame_drawer.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/scenes/scenes_loader.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

class LevelBench {
 public:
  explicit LevelBench(const std::string& level) : level(level) {
    Layers::SetCollisionTable(*ReadJsonFile(AssetsFolder() / "data/layers.json"));
    ScenesLoader::CurrentScene = Scene::Level;
    Random::Seed(1);
  }

  void Open() {
    camera = Assets::Instantiate("MainCamera"_template)->Get<Camera>();
    SceneObject::Create("Progress").Add<PlayerProgress>().Init();
    for (const TemplateName& each :
         {"SoundManager"_template, "ParticleEmitter"_template, "PlayerHolder"_template})
      Assets::Instantiate(each);
    SoundManager::Instance()->Init();
    Assets::Instantiate("Level_" + level);
    for (int i = 0; i < 180; ++i) RunFrame(frame);
  }

  void Play() {
    const double start = CpuMilliseconds();
    RunFrame(frame);
    BuildDrawList(*camera, 2);
    frames.push_back(CpuMilliseconds() - start);
  }

  static void Close() {
    World::Reset();
    Physics::Reset();
  }

  void Report(benchmark::State& state) {
    std::ranges::sort(frames);
    state.counters["median ms"] = frames[frames.size() / 2];
    state.counters["99% ms"] = frames[frames.size() * 99 / 100];
    state.counters["worst ms"] = frames.back();
  }

 private:
  static constexpr double frame = 1.0 / 60;

  static double CpuMilliseconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
  }

  std::string level;
  Camera* camera = nullptr;
  std::vector<double> frames;
};

}  // namespace quill

// The heaviest moment of the first ten levels: four rockets burst among the structures, 0.1 s apart. Tells
// what the frames of the second and a half after the first blast cost the main thread, without the graphics
// driver.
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
#include "game/play/hits/explosion.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/scenes/scenes_loader.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {
namespace {

constexpr double frame = 1.0 / 60;
constexpr Vec2 blasts[] = {{3, -4}, {10, -8}, {17, -7}, {22, -3}};

// Of this thread alone, so that other programs don't count.
double WorkedMilliseconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

double PlayFrame(const Camera& camera) {
  const double start = WorkedMilliseconds();
  RunFrame(frame);
  Collect(camera, 2);
  return WorkedMilliseconds() - start;
}

void FourExplosions(benchmark::State& state) {
  Layers::SetTable(*ReadJsonFile(AssetsFolder() / "data/layers.json"));
  ScenesLoader::CurrentScene = ScenesLoader::Level_Scene_Index;
  std::vector<double> frames;
  Random::Seed(1);
  for (auto _ : state) {
    state.PauseTiming();
    const Camera& camera = *Assets::Instantiate("MainCamera")->Get<Camera>();
    SceneObject::Create("Progress").Add<PlayerProgress>().Init();
    for (const char* each : {"SoundManager", "ParticleEmitter", "PlayerHolder"}) Assets::Instantiate(each);
    SoundManager::Instance()->InitializeManager();
    Assets::Instantiate("Level_" + std::to_string(state.range(0)));
    for (int i = 0; i < 180; ++i) RunFrame(frame);
    state.ResumeTiming();

    Explosion rocket;
    for (int i = 0; i < 90; ++i) {
      if (i % 6 == 0 && i / 6 < 4) rocket.Burst(blasts[i / 6], KillerType::Regular);
      frames.push_back(PlayFrame(camera));
    }

    state.PauseTiming();
    World::Reset();
    Physics::Reset();
    state.ResumeTiming();
  }
  std::sort(frames.begin(), frames.end());
  state.counters["median ms"] = frames[frames.size() / 2];
  state.counters["99% ms"] = frames[frames.size() * 99 / 100];
  state.counters["worst ms"] = frames.back();
}
BENCHMARK(FourExplosions)
    ->Name("four explosions, level")
    ->Arg(9)
    ->Iterations(10)
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quill

// The heaviest moment of the first ten levels: four rockets burst among the structures, 0.1 s apart. Tells
// what the frames of the second and a half after the first blast cost the main thread, without the graphics
// driver.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/data/random.h"
#include "engine/frame.h"
#include "engine/object/world.h"
#include "engine/physics/layers.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/frame_drawer.h"
#include "game/core/scenes_loader.h"
#include "game/core/sound_manager.h"
#include "game/persistence/player_progress.h"
#include "game/projectiles/explosion.h"

namespace quill {
namespace {

constexpr double frame = 1.0 / 60;
constexpr Vec2 blasts[] = {{3, -4}, {10, -8}, {17, -7}, {22, -3}};

double MillisecondsSince(std::chrono::steady_clock::time_point start) {
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

double PlayFrame(const Camera& camera) {
  RunFrame(frame);
  const auto start = std::chrono::steady_clock::now();
  Collect(camera, 2);
  return LastFrameMilliseconds() + MillisecondsSince(start);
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
BENCHMARK(FourExplosions)->Arg(9)->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quill

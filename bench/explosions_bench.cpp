// The heaviest moment of the first ten levels: four rockets explode among the structures, 0.1 s apart.
// Measures the frames of the first 1.5 seconds.
#include "bench/level_bench.h"
#include "game/play/hits/explosion.h"

namespace quill {
namespace {

constexpr Vec2 blasts[] = {{3, -4}, {10, -8}, {17, -7}, {22, -3}};

void FourExplosions(benchmark::State& state) {
  LevelBench level(std::to_string(state.range(0)));
  for (auto _ : state) {
    state.PauseTiming();
    level.Open();
    state.ResumeTiming();

    Explosion rocket;
    for (int i = 0; i < 90; ++i) {
      if (i % 6 == 0 && i / 6 < 4) rocket.Burst(blasts[i / 6]);
      level.Play();
    }

    state.PauseTiming();
    LevelBench::Close();
    state.ResumeTiming();
  }
  level.Report(state);
}
BENCHMARK(FourExplosions)
    ->Name("four explosions, level")
    ->Arg(9)
    ->Iterations(10)
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quill

// Thirty enemies of different kinds, all awake at once.
#include "bench/level_bench.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"

namespace quill {
namespace {

void RunFramesWithThirtyEnemies(benchmark::State& state) {
  LevelBench level("ParadeYard");
  for (auto _ : state) {
    state.PauseTiming();
    level.Open();
    LevelProgression::Instance()->IsInitialized = true;
    LevelProgression::Instance()->levelInitialized.Raise();
    for (int i = 0; i < 60; ++i) RunFrame(1 / 60.0);
    LevelEvents::attackedCastleEvent.Raise();
    state.ResumeTiming();

    for (int i = 0; i < 900; ++i) level.Play();

    state.PauseTiming();
    LevelBench::Close();
    state.ResumeTiming();
  }
  level.Report(state);
}
BENCHMARK(RunFramesWithThirtyEnemies)
    ->Name("thirty enemies awake")
    ->Iterations(2)
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quill

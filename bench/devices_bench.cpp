// 60 chain links, 20 ropes, 10 fans and a sea at once, with an explosion each second to keep them moving.
#include "bench/level_bench.h"
#include "game/play/hits/blast_controller.h"
#include "game/play/level/level_progression.h"

namespace quill {
namespace {

void PlayLevelWithManyChainsRopesAndFans(benchmark::State& state) {
  LevelBench level("CrowdedYard");
  for (auto _ : state) {
    state.PauseTiming();
    level.Open();
    LevelProgression::Instance()->IsInitialized = true;
    LevelProgression::Instance()->levelInitialized.Raise();
    state.ResumeTiming();

    for (int i = 0; i < 600; ++i) {
      if (i % 60 == 0) BlastController::Spawn({i / 10.0 - 30, 2}, 9, 600, 0.14);
      level.Play();
    }

    state.PauseTiming();
    LevelBench::Close();
    state.ResumeTiming();
  }
  level.Report(state);
}
BENCHMARK(PlayLevelWithManyChainsRopesAndFans)
    ->Name("crowded yard")
    ->Iterations(2)
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quill

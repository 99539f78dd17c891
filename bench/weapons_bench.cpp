// The heaviest weapons, fired at the heaviest structures of the first ten levels. Measures the frames of the
// first four seconds.
#include "bench/level_bench.h"
#include "engine/assets/assets.h"
#include "game/play/shots/projectile.h"

namespace quill {
namespace {

struct Volley {
  TemplateName shot;
  int count, framesBetween;
};
const Volley volleys[] = {
    {"Mini_Nuke"_template, 1, 1}, {"ClusterGrenade"_template, 1, 1}, {"MiniGun_Bullet"_template, 25, 3}};

void FireHeavyWeapon(benchmark::State& state) {
  const Volley& volley = volleys[state.range(0)];
  LevelBench level("9");
  for (auto _ : state) {
    state.PauseTiming();
    level.Open();
    state.ResumeTiming();

    for (int i = 0; i < 240; ++i) {
      if (i % volley.framesBetween == 0 && i / volley.framesBetween < volley.count) {
        SceneObject& made = *Assets::Instantiate(volley.shot, {.position = Vec2{-4, -6}});
        made.SetActive(true);
        made.Get<Projectile>()->Shoot({1, 0.1}, 36);
      }
      level.Play();
    }

    state.PauseTiming();
    LevelBench::Close();
    state.ResumeTiming();
  }
  level.Report(state);
}
BENCHMARK(FireHeavyWeapon)
    ->Name("mini-nuke, cluster grenade, minigun")
    ->DenseRange(0, 2)
    ->Iterations(6)
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quill

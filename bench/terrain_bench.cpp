// Cuts and refills craters in the ground of one stage, which has up to 60 of them.
#include <benchmark/benchmark.h>

#include "engine/data/random.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/terrain/ground.h"

namespace quill {
namespace {

constexpr int maxCraters = 60;
constexpr unsigned everything = ~0u;

Ground& Earth() {
  SceneObject& object = SceneObject::Create("Ground");
  object.SetActive(false);
  auto& ground = object.Add<Ground>();
  ground.art = std::string("ground/season-1");
  ground.blocks = {{{-68, -26}, {68, -10}}};
  object.SetActive(true);
  return ground;
}

void Press(double size, StampMode mode) {
  static const StampShape shape;
  Terrain::ApplyStamp(shape, {Random::Range(-40.0, 40.0), Random::Range(-14.0, -9.0)}, {size, size},
                      Random::Range(0.0, 90.0), mode, everything);
}

// Pieces that broke off would pile up otherwise.
void DestroyBrokenOffPieces(Ground& ground) {
  while (SceneObject* piece = ground.Object().Child(0)) piece->DestroyNow();
}

void HealAllCraters() {
  for (int x = -60; x <= 60; x += 10)
    Terrain::ApplyStamp({}, {double(x), -16}, {60, 60}, 0, StampMode::Heal, everything);
}

// Also measures the update of colliders, the pieces that break off and the events.
void CutGround(benchmark::State& state) {
  Random::Seed(1);
  Ground& ground = Earth();
  int craters = 0;
  for (auto _ : state) {
    if (++craters % maxCraters == 0) {
      state.PauseTiming();
      DestroyBrokenOffPieces(ground);
      HealAllCraters();
      Physics::Step();
      state.ResumeTiming();
    }
    Press(state.range(0), StampMode::Cut);
  }
  World::Reset();
  Physics::Reset();
}
BENCHMARK(CutGround)->Name("a crater cut, size")->Arg(2)->Arg(13)->Arg(22)->Unit(benchmark::kMicrosecond);

void HealGround(benchmark::State& state) {
  Random::Seed(2);
  Ground& ground = Earth();
  for (auto _ : state) {
    state.PauseTiming();
    Press(13, StampMode::Cut);
    DestroyBrokenOffPieces(ground);
    Physics::Step();
    state.ResumeTiming();
    Press(13, StampMode::Heal);
  }
  World::Reset();
  Physics::Reset();
}
BENCHMARK(HealGround)->Name("a crater healed")->Unit(benchmark::kMicrosecond);

// The game updates the ground's picture once in each frame in which the ground was cut.
void UpdateGroundPicture(benchmark::State& state) {
  Random::Seed(3);
  Ground& ground = Earth();
  for (int i = 0; i < state.range(0); ++i) Press(13, StampMode::Cut);
  for (auto _ : state) {
    state.PauseTiming();
    Terrain::ApplyStamp({}, {Random::Range(-60.0, 60.0), -20}, {2, 2}, 0, StampMode::Cut, everything);
    state.ResumeTiming();
    ground.OnLateFrame();
  }
  World::Reset();
  Physics::Reset();
}
BENCHMARK(UpdateGroundPicture)
    ->Name("craters shown")
    ->Arg(10)
    ->Arg(60)
    ->Iterations(30)
    ->Unit(benchmark::kMicrosecond);

void CutGirder(benchmark::State& state) {
  Random::Seed(4);
  for (auto _ : state) {
    state.PauseTiming();
    World::Reset();
    Physics::Reset();
    SceneObject& object = SceneObject::Create("Beam");
    object.Add<Body>();
    PixelGrid pixels({-6, -0.5}, 120, 10);
    pixels.Fill(pixels.Area(), true);
    object.Add<DestructibleSprite>().SetPixels(std::move(pixels));
    state.ResumeTiming();
    Terrain::ApplyStamp({}, {Random::Range(-5.0, 5.0), 0}, {4, 4}, 0, StampMode::Cut, everything);
  }
  World::Reset();
  Physics::Reset();
}
BENCHMARK(CutGirder)->Name("a beam cut into fragments")->Iterations(2000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace quill

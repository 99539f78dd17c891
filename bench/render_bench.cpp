// Measures how long a level's 5,000 sprites take until they are ready for the graphics driver.
#include <benchmark/benchmark.h>

#include "engine/object/world.h"
#include "engine/render/camera.h"
#include "engine/render/draw_list.h"
#include "engine/render/frame_drawer.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/texture.h"
#include "engine/time/clock.h"

namespace quill {

namespace {

constexpr double aspect = 16 / 9.0;

// 200 figures with 15 limbs each, and 2,000 pieces of structures.
class Level {
 public:
  Level() {
    World::Reset();
    camera = &SceneObject::Create("Camera").Add<Camera>();
    constexpr Vec2 half{30, 17};
    for (int i = 0; i < 200; ++i) {
      SceneObject& figure = SceneObject::Create("Figure");
      figure.SetPosition({std::fmod(i * 7.3, 2 * half.x) - half.x, std::fmod(i * 3.1, 2 * half.y) - half.y});
      figures.push_back(&figure);
      SceneObject* above = &figure;
      for (int limb = 0; limb < 15; ++limb)
        above = &Sprite(limb % 4 ? above : &figure, {0.1, 0.2}, 2 + limb % 3);
    }
    for (int i = 0; i < 2000; ++i)
      Sprite(nullptr, {std::fmod(i * 1.7, 2 * half.x) - half.x, std::fmod(i * 0.9, 2 * half.y) - half.y}, 0);
  }
  ~Level() { World::Reset(); }

  SceneObject& Sprite(SceneObject* parent, Vec2 at, int order) {
    static const quill::Sprite* picture = Sprites::Set("bench", std::make_shared<Texture>(48, 48));
    SceneObject& object = SceneObject::Create("Sprite", parent);
    object.SetLocalPosition(at);
    auto& renderer = object.Add<SpriteRenderer>();
    renderer.sprite = picture;
    renderer.order = order;
    return object;
  }

  Camera* camera;
  std::vector<SceneObject*> figures;
};

void DrawLevelAtRest(benchmark::State& state) {
  Level level;
  for (auto _ : state) benchmark::DoNotOptimize(BuildDrawList(*level.camera, aspect).TriangleCount());
}
BENCHMARK(DrawLevelAtRest)->Name("5,000 sprites, standing")->Unit(benchmark::kMicrosecond);

void DrawMovingLevel(benchmark::State& state) {
  Level level;
  double time = 0;
  for (auto _ : state) {
    time += 0.01;
    for (SceneObject* each : level.figures) each->SetLocalAngle(10 * std::sin(time));
    benchmark::DoNotOptimize(BuildDrawList(*level.camera, aspect).TriangleCount());
  }
}
BENCHMARK(DrawMovingLevel)->Name("5,000 sprites, 3,000 moving")->Unit(benchmark::kMicrosecond);

void DrawAfterOneSpriteChanged(benchmark::State& state) {
  Level level;
  SpriteRenderer& shot = *level.figures[0]->GetInChildren<SpriteRenderer>();
  for (auto _ : state) {
    shot.SetEnabled(!shot.Enabled());
    benchmark::DoNotOptimize(BuildDrawList(*level.camera, aspect).TriangleCount());
  }
}
BENCHMARK(DrawAfterOneSpriteChanged)->Name("5,000 sprites, one came or went")->Unit(benchmark::kMicrosecond);

void MoveAndDrawParticles(benchmark::State& state) {
  World::Reset();
  Time::Reset();
  const Camera& camera = SceneObject::Create("Camera").Add<Camera>();
  auto& smoke = SceneObject::Create("Smoke").Add<ParticleSystem>();
  smoke.lifetime = 1e9;
  smoke.most = 2000;
  smoke.sizes = {0.5, 1, 0};
  smoke.colors = {{1, 1, 1, 1}, {1, 1, 1, 0}};
  smoke.speed = 0.001;
  smoke.Emit(2000);
  for (auto _ : state) {
    Time::BeginFrame(0.01);
    smoke.OnLateFrame();
    benchmark::DoNotOptimize(BuildDrawList(camera, aspect).TriangleCount());
  }
  World::Reset();
}
BENCHMARK(MoveAndDrawParticles)->Name("2,000 particles")->Unit(benchmark::kMicrosecond);

}  // namespace

}  // namespace quill

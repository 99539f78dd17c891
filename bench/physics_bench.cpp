// Compares the physics step with that of Box2D alone on the same bodies.
#include <benchmark/benchmark.h>
#include <box2d/box2d.h>

#include <cmath>
#include <memory>
#include <vector>

#include "engine/data/polygon.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"

namespace quill {
namespace {

struct Piece {
  Vec2 at;
  Outline corners;  // relative to `at`
};
struct Scene {
  std::vector<Piece> pieces;
  Vec2 groundSize{400, 2};  // its top edge is at y = 0
  bool maySleep = false;
  int stepsBefore = 0;
  int steps = 1;
};

const Outline box{{-0.5, -0.5}, {0.5, -0.5}, {0.5, 0.5}, {-0.5, 0.5}};

Scene Pyramid() {  // 800 boxes
  Scene scene;
  for (int row = 0; scene.pieces.size() < 800; ++row)
    for (int i = 0; i < 40 - row && scene.pieces.size() < 800; ++i)
      scene.pieces.push_back({{(i - (40 - row) / 2.0) * 1.1, 0.5 + row * 1.0}, box});
  scene.stepsBefore = 50;
  scene.steps = 50;
  return scene;
}

Scene Fragments() {  // 300 irregular triangles that fall to the ground
  Scene scene;
  for (int i = 0; i < 300; ++i) {
    const double turn = i * 37, size = 0.4 + i % 7 * 0.1;
    scene.pieces.push_back(
        {{(i % 25) * 1.6 - 20, 4 + i / 25 * 1.6},
         {FromAngle(turn) * size, FromAngle(turn + 110) * size, FromAngle(turn + 230) * size}});
  }
  scene.steps = 150;
  return scene;
}

Scene Sleeping() {  // 2,000 boxes in stacks of four
  Scene scene;
  for (int i = 0; i < 2000; ++i) scene.pieces.push_back({{(i / 4 - 250) * 1.5, 0.5 + i % 4}, box});
  scene.groundSize.x = 1000;
  scene.maySleep = true;
  scene.stepsBefore = 200;
  scene.steps = 1000;
  return scene;
}

b2Vec2 ToBox2D(Vec2 v) { return {static_cast<float>(v.x), static_cast<float>(v.y)}; }

b2PolygonShape ToBox2DShape(const Outline& corners) {
  std::vector<b2Vec2> points;
  for (const Vec2 each : corners) points.push_back(ToBox2D(each));
  b2PolygonShape shape;
  shape.Set(points.data(), static_cast<int>(points.size()));
  return shape;
}

void RunBox2DOnly(benchmark::State& state, Scene (*make)()) {
  const Scene scene = make();
  for (auto _ : state) {
    state.PauseTiming();
    auto world = std::make_unique<b2World>(b2Vec2(0, -9.81f));
    b2BodyDef definition;
    definition.position.Set(0, -1);
    b2PolygonShape ground;
    ground.SetAsBox(static_cast<float>(scene.groundSize.x / 2), 1);
    world->CreateBody(&definition)->CreateFixture(&ground, 0);
    definition.type = b2_dynamicBody;
    definition.allowSleep = scene.maySleep;
    for (const Piece& each : scene.pieces) {
      definition.position = ToBox2D(each.at);
      const b2PolygonShape shape = ToBox2DShape(each.corners);
      b2FixtureDef fixture;
      fixture.shape = &shape;
      fixture.density = 1;
      fixture.friction = 0.4f;
      world->CreateBody(&definition)->CreateFixture(&fixture);
    }
    const auto step = [&] { world->Step(0.02f, 10, 4); };
    for (int i = 0; i < scene.stepsBefore; ++i) step();
    state.ResumeTiming();
    for (int i = 0; i < scene.steps; ++i) step();
    state.PauseTiming();
    world.reset();
    state.ResumeTiming();
  }
  state.SetItemsProcessed(state.iterations() * scene.steps);
}

void RunEngine(benchmark::State& state, Scene (*make)()) {
  const Scene scene = make();
  for (auto _ : state) {
    state.PauseTiming();
    SceneObject& ground = SceneObject::Create("Ground");
    ground.SetPosition({0, -1});
    ground.Add<BoxCollider>().SetSize(scene.groundSize);
    for (const Piece& each : scene.pieces) {
      SceneObject& object = SceneObject::Create("Piece");
      object.SetPosition(each.at);
      object.Add<PolygonCollider>().SetPoints(each.corners);
      Body& body = object.Add<Body>();
      body.SetMass(Area(each.corners));
      body.SetAngularDrag(0);
      body.SetMaySleep(scene.maySleep);
    }
    for (int i = 0; i < scene.stepsBefore; ++i) Physics::Step();
    state.ResumeTiming();
    for (int i = 0; i < scene.steps; ++i) Physics::Step();
    state.PauseTiming();
    World::Reset();
    Physics::Reset();
    state.ResumeTiming();
  }
  state.SetItemsProcessed(state.iterations() * scene.steps);
}

BENCHMARK_CAPTURE(RunBox2DOnly, pyramid, Pyramid)
    ->Name("pyramid of 800 boxes, Box2D only")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RunEngine, pyramid, Pyramid)->Name("pyramid of 800 boxes")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RunBox2DOnly, fragments, Fragments)
    ->Name("300 fragments falling, Box2D only")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RunEngine, fragments, Fragments)
    ->Name("300 fragments falling")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RunBox2DOnly, sleeping, Sleeping)
    ->Name("2,000 sleeping bodies, Box2D only")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RunEngine, sleeping, Sleeping)
    ->Name("2,000 sleeping bodies")
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quill

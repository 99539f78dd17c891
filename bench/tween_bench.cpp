// One frame of 500 tweens, of 500 routines, and of 60 running figures.
#include <benchmark/benchmark.h>

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "engine/time/clock.h"
#include "engine/time/routine.h"
#include "engine/time/scheduler.h"
#include "engine/tween/tween.h"

namespace quill {
namespace {

void RunFrameWithTweens(benchmark::State& state) {
  Time::Reset();
  World::Reset();
  for (int i = 0; i < 500; ++i) {
    SceneObject& object = SceneObject::Create("thing");
    Tween::MoveLocal(object, {1, 2}, 1).BackAndForth();
  }
  for (auto _ : state) {
    Time::BeginFrame(1 / 120.0);
    Scheduler::Run(Phase::Frame);
  }
  World::Reset();
}
BENCHMARK(RunFrameWithTweens)->Name("500 tweens, one frame")->Unit(benchmark::kMicrosecond);

void EndTweensByObject(benchmark::State& state) {
  Time::Reset();
  World::Reset();
  std::vector<SceneObject*> objects;
  for (int i = 0; i < 1000; ++i) objects.push_back(&SceneObject::Create("thing"));
  for (auto _ : state) {
    for (SceneObject* each : objects)
      for (int i = 0; i < 3; ++i) Tween::MoveLocal(*each, {1, 2}, 1);
    for (SceneObject* each : objects) Tween::KillAll(*each);
    state.PauseTiming();
    Scheduler::Run(Phase::Frame);
    state.ResumeTiming();
  }
  World::Reset();
}
BENCHMARK(EndTweensByObject)
    ->Name("3,000 tweens begin and are ended by object")
    ->Unit(benchmark::kMillisecond);

Routine CountFrames(int& frames) {
  while (true) {
    ++frames;
    co_await NextFrame();
  }
}

void RunFrameWithRoutines(benchmark::State& state) {
  Time::Reset();
  World::Reset();
  int frames = 0;
  for (int i = 0; i < 500; ++i) static_cast<void>(CountFrames(frames));
  for (auto _ : state) {
    Time::BeginFrame(1 / 120.0);
    Scheduler::Run(Phase::Frame);
  }
  benchmark::DoNotOptimize(frames);
  World::Reset();
}
BENCHMARK(RunFrameWithRoutines)->Name("500 routines, one frame")->Unit(benchmark::kMicrosecond);

void RunFrameWithFigures(benchmark::State& state) {
  Time::Reset();
  World::Reset();
  const Json text = Json::parse(
      R"({ "fields": { "Figure": { "rig": "swordsman", "art": "enemies/Swordsman", "solid": false }, "Animator": {} } })");
  const Template soldier("soldier", text, [](std::string_view) { return nullptr; });
  for (int i = 0; i < 60; ++i) Instantiate(soldier).Get<Animator>()->SetInteger("state", 1);
  for (auto _ : state) {
    Time::BeginFrame(1 / 120.0);
    Animator::AdvanceAll();
  }
  World::Reset();
}
BENCHMARK(RunFrameWithFigures)->Name("60 running figures, one frame")->Unit(benchmark::kMicrosecond);

void CreateAndDestroyFigure(benchmark::State& state) {
  Time::Reset();
  World::Reset();
  const SceneObject& archer = Assets::Template("ArcherFigure"_template)->Prototype();
  for (auto _ : state) {
    Instantiate(archer).DestroyNow();
    World::DestroyPending();
  }
  World::Reset();
}
BENCHMARK(CreateAndDestroyFigure)->Name("an archer made and destroyed")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace quill

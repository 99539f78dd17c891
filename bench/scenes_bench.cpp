// Measures how long the game works on a scene change, without fades and waits, and how much memory 50 changes
// leave behind.
#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>
#include <fstream>

#include "engine/frame.h"
#include "engine/render/screen.h"
#include "game/app/session.h"
#include "game/profile/save/storage.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

namespace {

// Opens one game for all measurements. Returns the seconds until the main menu was visible.
double OpenGameOnce() {
  static const double seconds = [] {
    const auto start = std::chrono::steady_clock::now();
    Screen::Open({.hidden = true});
    const auto folder = std::filesystem::temp_directory_path() / "quillfire-bench";
    std::filesystem::remove_all(folder);
    Session::Open({folder});
    Storage::SetBool("IntroPlayed", true);
    while (ScenesLoader::CurrentScene != Scene::MainMenu || ScenesLoader::IsLoading()) RunFrame(1.0 / 60);
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  }();
  return seconds;
}

void OpenMainMenu(benchmark::State& state) {
  for (auto _ : state) state.SetIterationTime(OpenGameOnce());
}
BENCHMARK(OpenMainMenu)
    ->Name("from the start to the main menu")
    ->Iterations(1)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// Returns the seconds of work until the new scene is visible.
double Change(Scene scene) {
  const auto start = std::chrono::steady_clock::now();
  if (scene == Scene::Level)
    ScenesLoader::Play(PlayedLevel::TutorialLevel(), false);
  else
    ScenesLoader::LoadScene(scene, false);
  while (ScenesLoader::IsLoading()) RunFrame(1.0 / 60);
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

double MemoryInMegabytes() {
  std::ifstream pages("/proc/self/statm");
  double all = 0, resident = 0;
  pages >> all >> resident;
  return resident * 4096 / 1e6;
}

void ChangeFromMapToLevel(benchmark::State& state) {
  OpenGameOnce();
  for (auto _ : state) {
    Change(Scene::LevelMap);
    state.SetIterationTime(Change(Scene::Level));
  }
}
BENCHMARK(ChangeFromMapToLevel)
    ->Name("from the map to a level")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

void ChangeFromLevelToMap(benchmark::State& state) {
  OpenGameOnce();
  for (auto _ : state) {
    Change(Scene::Level);
    state.SetIterationTime(Change(Scene::LevelMap));
  }
}
BENCHMARK(ChangeFromLevelToMap)
    ->Name("from a level to the map")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

void RunFramesOfTheMap(benchmark::State& state) {
  OpenGameOnce();
  Change(Scene::LevelMap);
  for (auto _ : state) RunFrame(1.0 / 120);
}
BENCHMARK(RunFramesOfTheMap)->Name("a frame of the map")->Unit(benchmark::kMicrosecond);

void ChangeScenesFiftyTimes(benchmark::State& state) {
  OpenGameOnce();
  const auto changes = [](int count) {
    for (int i = 0; i < count; ++i) Change(i % 2 ? Scene::LevelMap : Scene::Level);
    return MemoryInMegabytes();
  };
  for (auto _ : state) {
    state.counters["MB after 5"] = changes(5);
    state.counters["MB after 50"] = changes(45);
  }
}
BENCHMARK(ChangeScenesFiftyTimes)->Name("50 changes")->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace

}  // namespace quill

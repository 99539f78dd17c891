// 2,000 components that subscribe to the same event.
#include <benchmark/benchmark.h>

#include "engine/object/event.h"
#include "engine/object/world.h"

namespace quill {
namespace {

class Ear : public Component {
 public:
  void Hear() { ++heard; }
  int heard = 0;
};
COMPONENT(Ear);

void AddAndRemoveListeners(benchmark::State& state) {
  World::Reset();
  std::vector<Ear*> ears;
  for (int i = 0; i < 2000; ++i) ears.push_back(&SceneObject::Create("ear").Add<Ear>());
  for (auto _ : state) {
    Event<> event;
    for (Ear* each : ears) event.Add(each, &Ear::Hear);
    event.Raise();
    for (Ear* each : ears) event.Remove(each, &Ear::Hear);
  }
  World::Reset();
}
BENCHMARK(AddAndRemoveListeners)->Name("2,000 listeners come, hear and leave")->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quill

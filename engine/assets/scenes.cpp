#include "engine/assets/scenes.h"

#include <memory>

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/data/json.h"
#include "engine/data/log.h"
#include "engine/object/world.h"

namespace quill {

// Keeps the scene that is loading and opens it when it may.
class SceneLoads {
 public:
  Ref<SceneLoad> Begin(std::string name, bool mayOpen) {
    load = std::make_unique<SceneLoad>(std::move(name));
    load->mayOpen = mayOpen;
    scene.reset();
    return load.get();
  }

  void Update() {
    if (!load) return;
    if (!load->ready) Read();
    if (!load) return;
    if (load->ready && load->mayOpen && (!gate || gate(load->name))) Open();
  }

  std::function<bool(const std::string&)> gate;

  std::string current;
  int openedCount = 0;
  Event<const std::string&> loaded;

 private:
  void Read() {
    const auto text = ReadJsonFile(AssetsFolder() / "scenes" / (load->name + ".json"));
    if (!text) {
      load.reset();
      return;
    }
    scene = std::make_unique<Template>(load->name, *text, &Assets::Template);
    load->ready = true;
  }

  void Open() {
    // Its first hooks may already ask for the next scene.
    const std::unique_ptr<SceneLoad> done = std::exchange(load, nullptr);
    current = done->name;
    ++openedCount;
    World::DestroyScene();
    World::OpenScene(*std::exchange(scene, nullptr));
    loaded.Raise(current);
    World::RunStarts();
  }

  std::unique_ptr<SceneLoad> load;
  std::unique_ptr<Template> scene;
};

namespace Scenes {

namespace {

std::unique_ptr<SceneLoads> loads;

SceneLoads& Loads() {
  if (!loads) loads = std::make_unique<SceneLoads>();
  return *loads;
}

}  // namespace

Ref<SceneLoad> Load(std::string name, bool mayOpen) { return Loads().Begin(std::move(name), mayOpen); }
const std::string& Current() { return Loads().current; }
int OpenedCount() { return Loads().openedCount; }
bool Has(std::string_view name) {
  return std::filesystem::exists(AssetsFolder() / "scenes" / (std::string(name) + ".json"));
}
Event<const std::string&>& Loaded() { return Loads().loaded; }
void SetGate(std::function<bool(const std::string&)> mayOpen) { Loads().gate = std::move(mayOpen); }
void Update() { Loads().Update(); }
void Reset() { loads.reset(); }

}  // namespace Scenes

}  // namespace quill

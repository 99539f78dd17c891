#include "engine/assets/scenes.h"

#include <algorithm>
#include <memory>

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/data/json.h"
#include "engine/data/log.h"
#include "engine/object/world.h"
#include "engine/render/sprite.h"

namespace quill {

// Keeps the scene that is loading and opens it when it may. Until then it is read bit by bit, so that
// whatever the player still sees goes on smoothly.
class SceneLoads {
 public:
  Ref<SceneLoad> Begin(std::string name, bool mayOpen, std::vector<TemplateName> copied) {
    if (!load || load->name != name) {
      Forget();
      this->copied = unread = std::move(copied);
    }
    load = std::make_unique<SceneLoad>(std::move(name));
    load->mayOpen = mayOpen;
    return load.get();
  }

  void Update() {
    if (!load) return;
    if (!text && !ReadText()) return;
    load->ready = true;
    if (load->mayOpen && (!gate || gate(load->name))) return Open();
    for (int i = 0; i < piecesAtOnce && !scene; ++i) ReadPiece();
  }

  std::function<bool(const std::string&)> gate;

  std::string current;
  int openedCount = 0;
  Event<const std::string&> loaded;

 private:
  static constexpr int piecesAtOnce = 3;

  void Forget() {
    load.reset();
    text.reset();
    unread.clear();
    copied.clear();
    scene.reset();
  }

  bool ReadText() {
    text = ReadJsonFile(AssetsFolder() / "scenes" / (load->name + ".json"));
    if (text)
      std::ranges::move(Assets::BasesIn(*text), std::back_inserter(unread));
    else
      Forget();
    return text.has_value();
  }

  void ReadPiece() {
    while (!unread.empty() && !Assets::ReadPiece(unread.back())) unread.pop_back();
    if (!unread.empty()) return;
    scene = std::make_unique<Template>(load->name, *text, &Assets::Template);
    if (load->mayOpen) return;  // what it shows is drawn at once
    Sprites::Prepare(scene->Prototype());
    for (const TemplateName& each : copied)
      if (const Template* made = Assets::Template(each)) Sprites::Prepare(made->Prototype());
  }

  void Open() {
    while (!scene) ReadPiece();
    // Its first hooks may already ask for the next scene.
    const std::unique_ptr<SceneLoad> done = std::exchange(load, nullptr);
    const std::unique_ptr<Template> opened = std::exchange(scene, nullptr);
    Forget();
    current = done->name;
    ++openedCount;
    World::DestroyScene();
    World::OpenScene(*opened);
    loaded.Raise(current);
    World::RunStarts();
  }

  std::unique_ptr<SceneLoad> load;
  std::optional<Json> text;
  std::vector<TemplateName> copied, unread;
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

Ref<SceneLoad> Load(std::string name, bool mayOpen, std::vector<TemplateName> copied) {
  return Loads().Begin(std::move(name), mayOpen, std::move(copied));
}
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

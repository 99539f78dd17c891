#include "engine/assets/scenes.h"

#include <algorithm>
#include <memory>

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/data/json.h"
#include "engine/object/world.h"
#include "engine/physics/physics.h"
#include "engine/render/sprite.h"

namespace quill {

// Loads one scene at a time and opens it when allowed. It is read in small steps until then, so that whatever
// is on the screen keeps running smoothly.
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

  void AddTemplate(const TemplateName& name) {
    if (load) unread.push_back(name);
  }

  void Update() {
    if (!load) return;
    const bool isExpected = text.has_value();
    if (!text && !ReadText()) return;
    load->ready = true;
    const bool opens = load->mayOpen && (!gate || gate(load->name));
    if (opens && (!isExpected || IsRead())) return Open();
    for (int left = opens ? piecesBeforeOpening : piecesAtOnce; left > 0 && !IsRead(); --left) ReadNextPart();
  }

  std::function<bool(const std::string&)> gate;

  std::string current;
  int openedCount = 0;
  Event<const std::string&> loaded;

 private:
  static constexpr int piecesAtOnce = 2;
  // The loading screen doesn't move, so there is more time per frame.
  static constexpr int piecesBeforeOpening = 10;

  void Forget() {
    load.reset();
    text.reset();
    unread.clear();
    copied.clear();
    scene.reset();
  }

  bool IsRead() const { return scene && unread.empty(); }

  bool ReadText() {
    text = ReadJsonFile(AssetsFolder() / "scenes" / (load->name + ".json"));
    if (text)
      std::ranges::move(Assets::BasesIn(*text), std::back_inserter(unread));
    else
      Forget();
    return text.has_value();
  }

  void ReadNextPart() {
    if (unread.empty()) {
      scene = std::make_unique<Template>(load->name, *text, &Assets::Template);
      return PreparePictures(*scene);
    }
    const TemplateName name = unread.back();
    if (Assets::PreloadNextPart(name)) return;
    unread.pop_back();
    if (!std::ranges::count(copied, name)) return;
    if (const Template* made = Assets::Template(name)) PreparePictures(*made);
  }

  void PreparePictures(const Template& made) const {
    // Once the scene may open, its sprites are about to be drawn anyway.
    if (!load->mayOpen) Sprites::Preload(made.Prototype());
  }

  void Open() {
    while (!IsRead()) ReadNextPart();
    // Clear the state first, because the hooks below may already load the next scene.
    const std::unique_ptr<SceneLoad> done = std::exchange(load, nullptr);
    const std::unique_ptr<Template> opened = std::exchange(scene, nullptr);
    Forget();
    current = done->name;
    ++openedCount;
    World::DestroyScene();
    Physics::ResetBetweenScenes();
    World::OpenScene(*opened);
    loaded.Raise(current);
    World::RunStartHooks();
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
void PreloadWithScene(const TemplateName& name) { Loads().AddTemplate(name); }
const std::string& Current() { return Loads().current; }
int OpenedCount() { return Loads().openedCount; }
bool Has(std::string_view name) {
  return std::filesystem::exists(AssetsFolder() / "scenes" / (std::string(name) + ".json"));
}
Event<const std::string&>& Loaded() { return Loads().loaded; }
void SetOpenCondition(std::function<bool(const std::string&)> mayOpen) { Loads().gate = std::move(mayOpen); }
void Update() { Loads().Update(); }
void Reset() { loads.reset(); }

}  // namespace Scenes

}  // namespace quill

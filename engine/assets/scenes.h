// Scenes are templates under assets/scenes: their children become the roots of the world.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/assets/names.h"
#include "engine/object/event.h"
#include "engine/object/ref.h"

namespace quill {

// A scene on its way. It opens at the start of a frame: all objects are created in file order, then enabled;
// Scenes::Loaded() is raised; start hooks run; and last the waiting routine goes on.
class SceneLoad : public Handled {
 public:
  explicit SceneLoad(std::string name) : name(std::move(name)) {}

  const std::string& Name() const { return name; }
  bool Ready() const { return ready; }  // there is such a scene, and it waits for its permission to open
  bool mayOpen = true;

 private:
  friend class SceneLoads;
  std::string name;
  bool ready = false;
};

namespace Scenes {

// One scene loads at a time; a further request replaces one that has not opened yet.
// The Ref reads empty once the load is over: co_await Until([load] { return !load; }). Where there is no such
// scene, the old one stays, as Current() tells.
// As long as it may not open, it is read bit by bit; so are the templates that it copies as it opens. Asked
// for again, it goes on from there. Once it may, the rest takes a few frames. One that nobody expected is
// read and opened at once.
Ref<SceneLoad> Load(std::string name, bool mayOpen = true, std::vector<TemplateName> copied = {});
// One more template for the scene on its way. Its pictures aren't unpacked ahead: it may still change its
// looks.
void ReadAlong(const TemplateName& name);

const std::string& Current();
int OpenedCount();  // tells whether a load ended well
bool Has(std::string_view name);
Event<const std::string&>& Loaded();

// For platforms where parts of the game come while it runs: asked again and again until the scene may open.
void SetGate(std::function<bool(const std::string& scene)> mayOpen);

void Update();  // at the start of every frame
void Reset();

}  // namespace Scenes

}  // namespace quill

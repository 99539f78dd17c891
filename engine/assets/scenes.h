// Scenes are templates in assets/scenes. Their children become the root objects of the world.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/assets/names.h"
#include "engine/object/event.h"
#include "engine/object/ref.h"

namespace quill {

// A scene that is being loaded. It opens at the start of a frame in this order: all objects are created in
// file order, then enabled; Scenes::Loaded() is raised; start hooks run; waiting routines continue.
class SceneLoad : public RefTarget {
 public:
  explicit SceneLoad(std::string name) : name(std::move(name)) {}

  const std::string& Name() const { return name; }
  bool Ready() const { return ready; }  // the scene exists and waits until it may open
  bool mayOpen = true;

 private:
  friend class SceneLoads;
  std::string name;
  bool ready = false;
};

namespace Scenes {

// Starts loading a scene. Only one can load at a time: a new request replaces one that hasn't opened yet.
// Loading has finished when the Ref is empty: co_await Until([load] { return !load; }). If the scene doesn't
// exist, the current one stays, see Current().
//
// With `mayOpen` false, the scene is read in small steps, together with the templates in `copied`, which the
// scene instantiates when it opens. To open the scene, set SceneLoad::mayOpen, or call Load again with the
// same name. What has been read is kept, and the rest takes a few frames. A scene requested with `mayOpen`
// true from the start is read and opened at once.
Ref<SceneLoad> Load(std::string name, bool mayOpen = true, std::vector<TemplateName> copied = {});
// Adds a template to those that are read while a scene loads. Its sprites are not read, since its look may
// still change.
void PreloadWithScene(const TemplateName& name);

const std::string& Current();
int OpenedCount();  // compare it before and after a load to see whether it succeeded
bool Has(std::string_view name);
Event<const std::string&>& Loaded();

// For platforms that download content while the game runs: a scene only opens once `mayOpen` returns true,
// which is checked every frame.
void SetOpenCondition(std::function<bool(const std::string& scene)> mayOpen);

void Update();  // called at the start of every frame
void Reset();

}  // namespace Scenes

}  // namespace quill

// The test range, level 0: puts any enemy or device before the postman. An enemy clears away what was there.
#pragma once

#include <string>
#include <vector>

#include "engine/data/json.h"
#include "engine/object/one.h"
#include "engine/time/routine.h"

namespace quill {

class ShootingRangeManager final : public Component, public One<ShootingRangeManager> {
 public:
  static void Describe(Type<ShootingRangeManager>& type);

  // Written as in a level's stage, with the name that its button shows.
  struct Thing {
    Json text;
  };
  struct Menu {
    static void Describe(Type<Menu>& type);
    std::string name;
    std::vector<Thing> spawns;
    std::string ground;       // that each of them brings along, by name
    bool areGrounds = false;  // each takes the place of the ground that is there
    bool areAdded = false;    // each joins what is there
  };
  std::vector<Menu> menus;

  // One of the menus' names, or any template's, which then stands at the usual place.
  void Spawn(const std::string& name);
  void DestroyAll();

 private:
  void Begin(Routine change);
  Routine Replace(Json spawn);  // takes the place of what is there
  Routine Sweep();
  void SpawnObject(const Json& spawn);
  void SpawnGround(const Json& spawn);

  Ref<SceneObject> stage;      // holds what is spawned
  Ref<SceneObject> ground;     // shown now
  Ref<SceneObject> destroyer;  // while it is active, it takes out of play whatever lies about
  Vec2 place;                  // the usual one
  RoutineHandle changing;
};

}  // namespace quill

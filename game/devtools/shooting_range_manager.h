// The test range, level 0, where developers can place any enemy or device in front of the postman. New
// enemies replace whatever was there.
#pragma once

#include <string>
#include <vector>

#include "engine/data/json.h"
#include "engine/object/singleton.h"
#include "engine/time/routine.h"

namespace quill {

class ShootingRangeManager final : public Component, public Singleton<ShootingRangeManager> {
 public:
  static void Describe(Type<ShootingRangeManager>& type);

  // An object in the format of a level's stage. Its name is the label of its button.
  struct Thing {
    Json text;
  };
  struct Menu {
    static void Describe(Type<Menu>& type);
    std::string name;
    std::vector<Thing> spawns;
    std::string ground;       // name of the ground that is placed together with each object
    bool areGrounds = false;  // the objects are grounds, and replace the current one
    bool areAdded = false;    // the objects are added to the existing ones
  };
  std::vector<Menu> menus;

  // Places the menu entry with this name. If there is no such entry, places an object of the template with
  // this name at the default position.
  void Spawn(const std::string& name);
  void DestroyAll();

 private:
  void StartStageChange(Routine change);
  Routine ReplaceObjects(Json spawn);  // removes the existing objects first
  Routine RemoveObjects();
  void SpawnObject(const Json& spawn);
  void SpawnGround(const Json& spawn);

  Ref<SceneObject> stage;      // parent of the spawned objects
  Ref<SceneObject> ground;     // current ground
  Ref<SceneObject> destroyer;  // destroys loose objects on the range while it is active
  Vec2 place;                  // default position for spawned objects
  RoutineHandle changing;
};

}  // namespace quill

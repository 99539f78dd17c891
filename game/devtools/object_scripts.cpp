#include "game/devtools/object_scripts.h"

#include <utility>

#include "engine/object/scene_object.h"

namespace quill {

COMPONENT(ObjectScripts);

void ObjectScripts::OnCreate() { Position = Object().Position(); }

void ObjectScripts::ResetPosition() {
  Position += std::exchange(DeltaPosition, {});
  Object().SetPosition(Position);
}

}  // namespace quill

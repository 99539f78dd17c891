// Lets a light object fly up and away, spinning, until it has faded. Only visual: it collides with nothing.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"

namespace quill {

class Tumble final : public Component {
 public:
  Event<Vec2> fades;  // raised with its center when it begins to fade

  // For wooden objects that have lost their ground: disables their collisions, and ends in a burst of
  // splinters.
  static void BlowAway(SceneObject& thing);

  void OnStart() override;

 private:
  Routine Fly();
};

}  // namespace quill

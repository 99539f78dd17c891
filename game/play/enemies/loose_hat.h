// A soldier's hat. A shot that grazes it knocks it off, since the hat isn't part of the hitbox and the shot
// would seem to pass through it.
#pragma once

#include "engine/object/component.h"

namespace quill {

class LooseHat final : public Component {
 public:
  void OnStart() override;

 private:
  Routine FlyOffWhenGrazed(Ref<SceneObject> shot);
  void FlyOff();

  bool hasFlownOff = false;
};

}  // namespace quill

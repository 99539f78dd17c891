// A soldier's hat. A shot that brushes over it, and would else seem to miss what it meets, takes it off his
// head.
#pragma once

#include "engine/object/component.h"

namespace quill {

class LooseHat final : public Component {
 public:
  void OnStart() override;

 private:
  Routine Watch(Ref<SceneObject> shot);
  void FlyOff();

  bool hasFlown = false;
};

}  // namespace quill

// Keeps this object at another object's position. Unlike a child, it doesn't rotate with the target and isn't
// destroyed with it.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class SyncPosition final : public Component {
 public:
  static void Describe(Type<SyncPosition>& type);

  void OnLateFrame() override;

 private:
  Ref<SceneObject> _target;
};

}  // namespace quill

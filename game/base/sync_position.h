// Follows another object's position without being its child: it doesn't rotate with the target and outlives
// it.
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

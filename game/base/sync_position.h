// Goes where something else goes, without hanging on it: it neither turns with it nor ends with it.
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

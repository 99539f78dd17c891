// Deactivates its object when none of the listed objects is active. It can't reactivate the object
// afterwards, because inactive objects get no OnFrame.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class ActivateIfAnyActive final : public Component {
 public:
  static void Describe(Type<ActivateIfAnyActive>& type);
  void OnFrame() override;

 private:
  std::vector<Ref<SceneObject>> _anyOf;
};

}  // namespace quill

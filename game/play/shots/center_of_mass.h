// Holds its body's centre of mass at a point of the template.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class CenterOfMass final : public Component {
 public:
  static void Describe(Type<CenterOfMass>& type);
  void OnFrame() override;

 private:
  Ref<SceneObject> _centerOfMass;
};

}  // namespace quill

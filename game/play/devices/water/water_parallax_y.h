// A sea in the background. It rises and falls with the level's own water, so that both look like one.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class WaterParallaxY final : public Component {
 public:
  static void Describe(Type<WaterParallaxY>& type);

  void OnLateFrame() override;

 private:
  Ref<SceneObject> _lowestPoint;  // kept at the height of the water
};

}  // namespace quill

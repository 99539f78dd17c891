// A sea far behind a level: it rises and falls with the level's own water, so that the two stay one.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class WaterParallaxY final : public Component {
 public:
  static void Describe(Type<WaterParallaxY>& type);

  void OnLateFrame() override;

 private:
  Ref<SceneObject> _lowestPoint;  // lies on the water
};

}  // namespace quill

// A flash of lightning from its position to a target.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class LightningStrike final : public Component {
 public:
  static void Describe(Type<LightningStrike>& type);

  static void Send(Vec2 from, Vec2 target);
  void Initialize(Vec2 target);

 private:
  std::vector<Ref<SceneObject>> _lightningRays;  // 7 units long, pointing downwards
  Ref<SceneObject> _explosion;
};

}  // namespace quill

// Lets its camera show a part of the world of at least this size, whatever the screen's shape.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class FitView final : public Component {
 public:
  static void Describe(Type<FitView>& type);

  Vec2 least{42, 19};

  void OnStart() override { OnLateFrame(); }
  void OnLateFrame() override;
};

}  // namespace quill

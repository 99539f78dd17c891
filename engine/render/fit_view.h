// Adjusts the camera on its object so that at least `least` units of the world are visible, whatever the
// screen's aspect ratio.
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

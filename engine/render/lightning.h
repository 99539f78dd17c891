// A jagged, flickering line from one object to another.
#pragma once

#include <array>

#include "engine/render/line_renderer.h"

namespace quill {

class Lightning final : public LineRenderer {
 public:
  static void Describe(Type<Lightning>& type);

  Ref<SceneObject> from, to;
  double jag = 0.3;  // how far the middle may stray, against the way

  void OnLateFrame() override;

 private:
  static constexpr int halvings = 5;

  void Bend(Vec2 start, Vec2 end, std::size_t bend);

  std::array<double, 1 << halvings> bends{};  // sideways, -1 to 1: the middle, both quarters, and on
  double flickersFrom = 0;                    // game time
};

}  // namespace quill

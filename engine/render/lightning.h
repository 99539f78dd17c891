// A jagged, flickering line between two objects. Lines with the same `variant` have the same shape, so that
// several can be stacked into one bolt: outline, color, core.
#pragma once

#include <array>

#include "engine/render/line_renderer.h"

namespace quill {

class Lightning final : public LineRenderer {
 public:
  static void Describe(Type<Lightning>& type);

  Ref<SceneObject> from, to;
  double jag = 0.4;  // width of the zigzag relative to the line's length
  int variant = 0;

  void OnLateFrame() override;

 private:
  static constexpr int halvings = 5;

  void AddZigzag(Vec2 start, Vec2 end, std::size_t bendIndex);

  // Sideways offsets, -1 to 1: [1] is the middle, [2] and [3] the quarters, and so on.
  std::array<double, 1 << halvings> bends{};
};

}  // namespace quill

// A jagged, flickering line from one object to another. Those of one variant take the same way, so that
// several lines make one bolt: its outline, its colour, its core.
#pragma once

#include <array>

#include "engine/render/line_renderer.h"

namespace quill {

class Lightning final : public LineRenderer {
 public:
  static void Describe(Type<Lightning>& type);

  Ref<SceneObject> from, to;
  double jag = 0.4;  // how far the middle may stray, against the way
  int variant = 0;

  void OnLateFrame() override;

 private:
  static constexpr int halvings = 5;

  void Bend(Vec2 start, Vec2 end, std::size_t bend);

  std::array<double, 1 << halvings> bends{};  // sideways, -1 to 1: the middle, both quarters, and on
};

}  // namespace quill

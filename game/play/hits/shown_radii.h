// Circles that developers' lines show for a while: how far a blast reaches, where a fan bends a shot.
#pragma once

#include <vector>

#include "engine/object/one.h"
#include "game/base/sketched.h"

namespace quill {

class ShownRadii final : public Component, public One<ShownRadii>, public Sketched {
 public:
  // Nothing while the lines are switched off. Without a radius it is a dot.
  static void ShowRadius(Vec2 position, const Color& color, double radius, double timeAlive);

  void Sketch(Pencil& pencil) const override;
  void OnFrame() override;

 private:
  struct Circle {
    Vec2 middle;
    Color color;
    double radius, end;
  };
  std::vector<Circle> circles;
};

}  // namespace quill

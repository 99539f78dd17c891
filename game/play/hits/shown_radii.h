// Debug circles that disappear after a while: the radius of a blast, or the point where a fan deflects a
// shot.
#pragma once

#include <vector>

#include "engine/object/singleton.h"
#include "game/base/sketched.h"

namespace quill {

class ShownRadii final : public Component, public Singleton<ShownRadii>, public Sketched {
 public:
  // Does nothing unless debug lines are on. A radius of 0 draws a dot.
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

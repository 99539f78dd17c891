// Debug circles that disappear after a while: the radius of a blast, or the point where a fan deflects a
// shot.
#pragma once

#include <vector>

#include "engine/object/singleton.h"
#include "game/base/debug_drawable.h"

namespace quill {

class ShownRadii final : public Component, public Singleton<ShownRadii>, public DebugDrawable {
 public:
  // Does nothing unless debug lines are on. A radius of 0 draws a dot.
  static void ShowRadius(Vec2 position, const Color& color, double radius, double timeAlive);

  void DrawDebug(Pencil& pencil) const override;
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

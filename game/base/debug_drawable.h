// Debug drawing for level design: an object derived from `DebugDrawable` draws its reach, its path or where
// its shots may land. Only visible while developers have the overlay switched on; see
// game/devtools/debug_overlay.h.
#pragma once

#include <span>

#include "engine/data/affine.h"
#include "engine/data/color.h"

namespace quill {

class DrawList;

// Draws in the object's own coordinates: world units, or pixels for objects on a screen canvas.
class Pencil {
 public:
  Pencil(DrawList& list, const Affine& transform) : list(list), transform(transform) {}

  void DrawPath(std::span<const Vec2> points, const Color& color);
  void DrawOutline(std::span<const Vec2> corners, const Color& color);
  void DrawLine(Vec2 from, Vec2 to, const Color& color);
  void DrawFlight(Vec2 from, Vec2 velocity, Vec2 gravity, const Color& color);  // path of a shot without wind
  void DrawDot(Vec2 at, const Color& color);
  void DrawCircle(Vec2 middle, double radius, const Color& color);
  void DrawFilledRect(const Rect& area, const Color& color);

 private:
  DrawList& list;
  const Affine transform;  // from the object's coordinates to the screen
};

class DebugDrawable {
 public:
  virtual void DrawDebug(Pencil& pencil) const = 0;

 protected:
  ~DebugDrawable() = default;
};

}  // namespace quill

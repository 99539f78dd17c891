// What a thing would tell those who make levels: how far it reaches, which way it takes, where its shots may
// land. It shows only while developers have their lines switched on; see game/devtools/sketches.h.
#pragma once

#include <span>

#include "engine/data/affine.h"
#include "engine/data/color.h"

namespace quill {

class DrawList;

// Draws where the things are: in units of the world, or in pixels for those on the screen's canvases.
class Pencil {
 public:
  Pencil(DrawList& list, const Affine& place) : list(list), place(place) {}

  void Path(std::span<const Vec2> points, const Color& color);
  void Outline(std::span<const Vec2> corners, const Color& color);
  void Line(Vec2 from, Vec2 to, const Color& color);
  void Flight(Vec2 from, Vec2 velocity, Vec2 gravity, const Color& color);  // of a shot in still air
  void Dot(Vec2 at, const Color& color);
  void Circle(Vec2 middle, double radius, const Color& color);
  void Area(const Rect& area, const Color& color);

 private:
  DrawList& list;
  const Affine place;  // on the screen
};

class Sketched {
 public:
  virtual void Sketch(Pencil& pencil) const = 0;

 protected:
  ~Sketched() = default;
};

}  // namespace quill

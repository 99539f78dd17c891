// The pictures that fill earth. They follow its layers and repeat over the whole land, so that nobody sees
// where one ground ends and the next begins.
#pragma once

#include <span>

#include "engine/terrain/ground_shape.h"
#include "engine/terrain/outlines.h"

namespace quill {

struct Pattern {
  double origin = 0;  // where the ground stands

  static constexpr double allOfIt = 2000;  // a depth that no ground has

  // Lays them, mixed where there are several, over what a polygon and a bank share, down to a depth from the
  // bank's upper edge. `offset` leads from the polygon's frame to the ground's.
  void Lay(std::span<MeshPart> mixed, const Polygon& polygon, const Bank& bank, double depth,
           Vec2 offset) const;

  // The same number for the same place: grounds that overlap also grow the same plants.
  static unsigned Scatter(int place);

 private:
  int RepeatAt(double place) const;
  void Paint(std::span<MeshPart> mixed, const Polygon& piece, const Bank& bank, int repeat,
             Vec2 offset) const;
};

}  // namespace quill

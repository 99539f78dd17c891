// Fills earth with pictures that follow its layers. The pattern repeats at fixed positions in the world, so
// there is no visible seam between neighboring grounds.
#pragma once

#include <span>

#include "engine/terrain/ground_shape.h"
#include "engine/terrain/outlines.h"

namespace quill {

struct Pattern {
  double origin = 0;  // x position of the ground

  static constexpr double unlimitedDepth = 2000;  // deeper than any ground

  // Paints the area that a polygon and a segment share, down to `depth` below the segment's surface. If
  // `mixed` has several parts, they alternate irregularly. `offset` leads from the polygon's frame to the
  // ground's.
  void FillArea(std::span<MeshPart> mixed, const Polygon& polygon, const GroundSegment& segment, double depth,
                Vec2 offset) const;

  // A pseudorandom number that depends only on the place, so that overlapping grounds grow the same plants.
  static unsigned RandomNumberAt(int place);

 private:
  int RepetitionAt(double place) const;
  void Paint(std::span<MeshPart> mixed, const Polygon& piece, const GroundSegment& segment, int repeat,
             Vec2 offset) const;
};

}  // namespace quill

// Traces the outline of the solid area in a rectangle of alpha samples, and fills it with convex polygons.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/data/polygon.h"
#include "engine/data/vec2.h"

namespace quill {

inline constexpr int halfAlpha = 128;  // samples are solid from this alpha on

struct Samples {
  const std::uint8_t* first = nullptr;  // the lower left sample
  int stride = 0;
  int width = 0, height = 0;  // in squares between samples, so there is one more sample each way
  // All rectangles of a grid calculate positions from one origin, so that shared borders match exactly.
  int column = 0, row = 0;
  Vec2 origin;
  double spacing = 0.1;

  // True if all samples in these rows are solid, false if none is, and no value if they are mixed.
  std::optional<bool> UniformSolidity(int fromRow, int toRow) const;
  int AlphaAt(int x, int y) const { return first[y * stride + x]; }
  Vec2 PositionOf(int x, int y) const {
    return {origin.x + (column + x) * spacing, origin.y + (row + y) * spacing};
  }
};

struct Shape {
  // A part of the outline, with the solid area on its left. Open ones begin and end on the border.
  struct Stretch {
    std::vector<Vec2> points;
    bool closed = false;
  };
  std::vector<Stretch> outline;
  std::vector<Polygon> pieces;  // convex
};

// Outlines are simplified by up to `tolerance`, which is less than half a cell. Points on the border are
// kept, so that neighboring tiles meet exactly.
class Tracer {
 public:
  static constexpr double tolerance = 0.04;

  Shape Trace(const Samples& samples);

 private:
  struct Crossing {
    Vec2 point;
    int next = -1;
    bool border = false;  // the line to the next point runs along the rectangle's border
  };
  void Link(int from, int to, bool border);
  void LinkCrossingsAlongBorder(const Samples& samples);
  void LinkCrossingsInSquares(const Samples& samples);
  int SetCrossing(const Samples& samples, int x, int y, bool upwards);
  void ExtractLoop(int start);
  Polygon BuildPolygon(std::vector<Shape::Stretch>& outline) const;

  std::vector<Crossing> crossings;
  std::vector<int> used;  // crossings that have a `next`
  std::vector<int> loop;  // indices of the current loop's crossings
};

// Removes points that are within the tolerance of the simplified line. Both ends are kept.
void Simplify(std::vector<Vec2>& line, double tolerance);

}  // namespace quill

// Finds the outline of the solid part of a rectangle of alpha samples, and fills it with convex polygons.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/data/polygon.h"
#include "engine/data/vec2.h"

namespace quill {

inline constexpr int halfAlpha = 128;  // from here on a sample is solid

struct Samples {
  const std::uint8_t* first = nullptr;  // lower left
  int stride = 0;
  int width = 0, height = 0;  // in squares between samples: there is one sample more each way
  // Places are counted from one origin for all rectangles of a grid, so that shared borders are bit-equal.
  int column = 0, row = 0;
  Vec2 origin;
  double spacing = 0.1;

  // Nothing where some samples of these rows are solid and some are not.
  std::optional<bool> IsSolid(int fromRow, int toRow) const;
  int At(int x, int y) const { return first[y * stride + x]; }
  Vec2 Place(int x, int y) const {
    return {origin.x + (column + x) * spacing, origin.y + (row + y) * spacing};
  }
};

struct Shape {
  // A part of the outline, the solid on its left. An open one begins and ends on the rectangle's border.
  struct Stretch {
    std::vector<Vec2> points;
    bool closed = false;
  };
  std::vector<Stretch> outline;
  std::vector<Polygon> pieces;  // convex
};

// Outlines are simplified by up to `tolerance`, less than half a cell. Points on the border stay, so that
// neighbours meet exactly.
class Tracer {
 public:
  static constexpr double tolerance = 0.04;

  Shape Trace(const Samples& samples);

 private:
  struct Crossing {
    Vec2 point;
    int next = -1;
    bool border = false;  // the way to the next point runs along the rectangle's border
  };
  void Link(int from, int to, bool border);
  void LinkBorder(const Samples& samples);
  void LinkInside(const Samples& samples);
  int Across(const Samples& samples, int x, int y, bool upwards);
  void TakeLoop(int start);
  Polygon PolygonOfLoop(std::vector<Shape::Stretch>& outline) const;

  std::vector<Crossing> crossings;
  std::vector<int> used;  // crossings from which a way goes on
  std::vector<int> loop;  // the one in hand
};

// Leaves out points that lie within the tolerance of the line without them; both ends stay.
void Simplify(std::vector<Vec2>& line, double tolerance);

}  // namespace quill

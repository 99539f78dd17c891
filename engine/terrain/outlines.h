// Lines along the edge of things that break: joined, smoothed, and drawn as bands.
#pragma once

#include <functional>
#include <vector>

#include "engine/render/mesh_renderer.h"
#include "engine/terrain/tracer.h"

namespace quill {

class PixelGrid;

struct OutlineLine {
  std::vector<Vec2> points;  // the solid on the left
  bool closed = false;       // the last point is followed by the first
};

// Joins the stretches of neighbouring tiles.
std::vector<OutlineLine> JoinOutlines(const std::vector<Shape>& tiles);
// Cuts every corner twice, but never strays further than a hair from the line.
void Smooth(OutlineLine& line);

// The runs of sides that pass a test, which is given a side's middle and the way out of the solid.
struct OutlineRun : OutlineLine {
  std::size_t first = 0;  // where it begins in the whole line
};
std::vector<OutlineRun> RunsWhere(const OutlineLine& line,
                                  const std::function<bool(Vec2 middle, Vec2 outwards)>& test);

using MeshPart = MeshRenderer::Part;

// The mesh's place in a sprite's picture for a point about the sprite's pivot.
MeshVertex VertexOf(const Sprite& sprite, Vec2 place, Vec2 look);

// A fan over a convex polygon. `look` gives the place in the sprite, in units about its pivot.
template <class Look>
void AddPolygon(MeshPart& part, const Polygon& polygon, Look look) {
  const auto first = static_cast<std::uint16_t>(part.vertices.size());
  for (const Vec2 corner : polygon) part.vertices.push_back(VertexOf(*part.sprite, corner, look(corner)));
  for (std::size_t i = 2; i < polygon.size(); ++i)
    for (const std::size_t corner : {std::size_t{0}, i - 1, i})
      part.indices.push_back(static_cast<std::uint16_t>(first + corner));
}

// All of another part that shows the same picture.
void Append(MeshPart& part, const MeshPart& more);
// What of it lies behind a line through a point.
MeshPart Behind(const MeshPart& part, Vec2 point, Vec2 outwards);

// The whole sprite; `place` takes points about its pivot to where they are drawn.
MeshPart WholeSprite(const Sprite& sprite, const std::function<Vec2(Vec2)>& place);

// A line of the contour's colour, its edges soft.
inline constexpr double inkWidth = 0.12;
MeshPart InkPart();
void AddInk(MeshPart& part, const OutlineLine& line, double width = inkWidth);
// A plain colour from the line to its left, as deep as the solid goes.
MeshPart ColorPart(const Color& color);
void AddBand(MeshPart& part, const OutlineLine& line, double depth, const std::function<bool(Vec2)>& isSolid);
// A strip of a repeating picture along a run of the line, as deep as the solid goes. Where the line goes on,
// the strip follows it.
void AddRim(MeshPart& part, const OutlineLine& line, const OutlineRun& run, double deepest,
            const PixelGrid& pixels);

// The direction to the left at each point, longer where the line bends, so that bands keep their width.
std::vector<Vec2> Miters(const OutlineLine& line);

}  // namespace quill

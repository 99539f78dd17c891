// Outlines of destructible things: joined, smoothed, and drawn as strips.
#pragma once

#include <functional>
#include <vector>

#include "engine/render/mesh_renderer.h"
#include "engine/terrain/tracer.h"

namespace quill {

class PixelGrid;

struct OutlineLine {
  std::vector<Vec2> points;  // with the solid side on the left
  bool closed = false;       // the last point connects to the first
};

// Joins the outlines of neighboring tiles.
std::vector<OutlineLine> JoinOutlines(const std::vector<Shape>& tiles);
// Rounds the corners, but stays very close to the original line.
void Smooth(OutlineLine& line);

// Consecutive segments of a line that all pass a test. `RunsWhere` finds such runs. The test gets the middle
// of a segment and the direction that leads out of the solid.
struct OutlineRun : OutlineLine {
  std::size_t first = 0;  // index of its first point in the whole line
};
std::vector<OutlineRun> RunsWhere(const OutlineLine& line,
                                  const std::function<bool(Vec2 middle, Vec2 outwards)>& test);

using MeshPart = MeshRenderer::Part;

// A vertex that draws the sprite's point `pointInSprite`, in units from the pivot, at `position`.
MeshVertex SpriteVertex(const Sprite& sprite, Vec2 position, Vec2 pointInSprite);

// Adds a convex polygon as a triangle fan. `look` returns which point of the sprite is drawn at a corner, in
// units from the pivot.
template <class Look>
void AddPolygon(MeshPart& part, const Polygon& polygon, Look look) {
  const auto first = static_cast<std::uint16_t>(part.vertices.size());
  for (const Vec2 corner : polygon) part.vertices.push_back(SpriteVertex(*part.sprite, corner, look(corner)));
  for (std::size_t i = 2; i < polygon.size(); ++i)
    for (const std::size_t corner : {std::size_t{0}, i - 1, i})
      part.indices.push_back(static_cast<std::uint16_t>(first + corner));
}

// Adds the triangles of another part with the same picture.
void Append(MeshPart& part, const MeshPart& more);
// The part of the mesh behind a line through `point`. `outwards` points to the side that is cut off.
MeshPart Behind(const MeshPart& part, Vec2 point, Vec2 outwards);

// A mesh of the whole sprite. `place` maps points relative to the sprite's pivot to where they are drawn.
MeshPart WholeSprite(const Sprite& sprite, const std::function<Vec2(Vec2)>& place);

// A line with soft edges, in the color of all contours.
inline constexpr double inkWidth = 0.12;
MeshPart InkPart();
void AddInk(MeshPart& part, const OutlineLine& line, double width = inkWidth);
// A strip of plain color on the left side of the line. It is `depth` wide, or narrower where the solid area
// ends earlier.
MeshPart ColorPart(const Color& color);
void AddBand(MeshPart& part, const OutlineLine& line, double depth, const std::function<bool(Vec2)>& isSolid);
// A strip with a repeating picture along a run of the line. It is `deepest` wide, or narrower where the solid
// area ends earlier.
void AddRim(MeshPart& part, const OutlineLine& line, const OutlineRun& run, double deepest,
            const PixelGrid& pixels);

// The direction to the left at each point, longer where the line bends, so that strips keep their width.
std::vector<Vec2> Miters(const OutlineLine& line);

}  // namespace quill

#include "engine/render/wave_renderer.h"

#include <algorithm>
#include <cmath>

#include "engine/object/fields.h"
#include "engine/physics/water_surface.h"
#include "engine/render/draw_list.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(WaveRenderer);

void WaveRenderer::Describe(Type<WaveRenderer>& type) {
  type.InheritFrom<Renderer>();
  type.AddFields<&WaveRenderer::sprite, &WaveRenderer::color, &WaveRenderer::width, &WaveRenderer::drift,
                 &WaveRenderer::share, &WaveRenderer::depth>();
}

Rect WaveRenderer::Bounds() const {
  constexpr double highest = 2;
  if (!sprite) return {};
  const Vec2 at = Object().Position();
  return {{at.x - width / 2, at.y + sprite->box.min.y - depth},
          {at.x + width / 2, at.y + sprite->box.max.y + highest}};
}

// The water object follows the camera, but its picture must not move along with it. So the sprite repeats at
// positions that don't depend on the object. The mesh is split at every column of the surface and wherever
// the sprite repeats.
void WaveRenderer::Draw(DrawList& list) const {
  if (!sprite || !sprite->texture || !list.IsVisible(Bounds())) return;
  const double tile = sprite->Size().x, shift = std::fmod(Time::Now() * drift, tile);
  const Vec2 at = Object().Position();
  const double low = at.y + sprite->box.min.y, high = at.y + sprite->box.max.y, end = at.x + width / 2;
  const auto height = [this](double x) { return skin ? skin->HeightAt(x) * share : 0; };
  const auto after = [](double x, double spacing) { return (std::floor(x / spacing + 1e-7) + 1) * spacing; };

  static std::vector<MeshVertex> corners;  // static to reuse their memory
  static std::vector<std::uint16_t> triangles;
  corners.clear();
  triangles.clear();
  const auto add = [](double x, double y, double u, double v) {
    corners.push_back(
        {static_cast<float>(x), static_cast<float>(y), static_cast<float>(u), static_cast<float>(v)});
  };
  for (double x = at.x - width / 2; x < end - 1e-6;) {
    const double picture = after(x - shift, tile) + shift;  // where this repetition ends
    const double to = std::min({after(x, WaterSurface::spacing), picture, end});
    const double u = 1 - (picture - x) / tile, toU = 1 - (picture - to) / tile;
    const auto first = static_cast<std::uint16_t>(corners.size());
    add(x, low, u, 1);
    add(to, low, toU, 1);
    add(to, high + height(to), toU, 0);
    add(x, high + height(x), u, 0);
    for (const int corner : {0, 1, 2, 0, 2, 3})
      triangles.push_back(static_cast<std::uint16_t>(first + corner));
    x = to;
  }
  if (depth > 0) {
    constexpr double lowest = 0.99;  // v of the sprite's last row, for the area below
    const auto first = static_cast<std::uint16_t>(corners.size());
    for (const double x : {at.x - width / 2, end})
      for (const double y : {low - depth, low}) add(x, y, 0.5, lowest);
    for (const int corner : {0, 1, 2, 1, 2, 3})
      triangles.push_back(static_cast<std::uint16_t>(first + corner));
  }
  list.DrawMesh(*sprite->texture, corners, triangles, Bounds(), {}, color, material, sprite->uv);
}

}  // namespace quill

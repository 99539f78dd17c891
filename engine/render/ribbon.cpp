#include "engine/render/ribbon.h"

#include <algorithm>
#include <cmath>

#include "engine/render/texture.h"

namespace quill {

namespace {

constexpr double softEdge = 0.03;  // in world units, about one pixel
// Miter limit: sharper corners are cut off, as they would grow spikes.
constexpr double sharpestCorner = 0.35;

// The offset from each point to the side of the strip, for a strip whose half-width is 1.
std::vector<Vec2> Sides(std::span<const RibbonPoint> points) {
  std::vector<Vec2> along(points.size());  // direction of the segment that starts here
  for (std::size_t i = 0; i + 1 < points.size(); ++i)
    along[i] = (points[i + 1].at - points[i].at).Normalized();
  along.back() = along[points.size() - 2];
  std::vector<Vec2> sides(points.size());
  sides[0] = along[0].Perpendicular();
  for (std::size_t i = 1; i < points.size(); ++i) {
    const Vec2 middle = (along[i - 1] + along[i]).Normalized().Perpendicular();
    sides[i] = middle / std::max(sharpestCorner, Dot(middle, along[i].Perpendicular()));
  }
  return sides;
}

class Band {
 public:
  Band(std::span<const RibbonPoint> points, std::vector<Vec2> sides)
      : points(points), sides(std::move(sides)) {}

  // Adds a quad on the segment from point i to i + 1. `from` and `to` are fractions of its length. `low` and
  // `high` go across it, from -1 at one edge to 1 at the other.
  void Add(std::size_t i, double from, double to, double u0, double u1, double low, double high,
           float lowAlpha = 1, float highAlpha = 1) {
    const auto first = static_cast<std::uint16_t>(vertices.size());
    Corner(i, from, low, u0, 1, lowAlpha);
    Corner(i, to, low, u1, 1, lowAlpha);
    Corner(i, to, high, u1, 0, highAlpha);
    Corner(i, from, high, u0, 0, highAlpha);
    for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(static_cast<std::uint16_t>(first + corner));
  }

  std::vector<MeshVertex> vertices;
  std::vector<std::uint16_t> indices;

 private:
  void Corner(std::size_t i, double part, double across, double u, double v, float alpha) {
    const RibbonPoint &a = points[i], &b = points[i + 1];
    const Vec2 at =
        Lerp(a.at + sides[i] * (a.width / 2 * across), b.at + sides[i + 1] * (b.width / 2 * across), part);
    const Color color = Lerp(a.color, b.color, part);
    vertices.push_back({static_cast<float>(at.x), static_cast<float>(at.y), static_cast<float>(u),
                        static_cast<float>(v), PackColor(color.WithAlpha(color.a * alpha))});
  }

  std::span<const RibbonPoint> points;
  std::vector<Vec2> sides;
};

}  // namespace

Rect RibbonBounds(std::span<const RibbonPoint> points) {
  if (points.empty()) return {};
  Rect box{points[0].at, points[0].at};
  for (const RibbonPoint& each : points) box.Include(each.at, each.width);
  return box;
}

void DrawRibbon(DrawList& list, std::span<const RibbonPoint> given, const Sprite* sprite,
                const Material& material) {
  std::vector<RibbonPoint> points;  // without repeated points, since those have no direction
  double length = 0;
  for (const RibbonPoint& each : given) {
    if (!points.empty() && points.back().at == each.at) continue;
    if (!points.empty()) length += Distance(points.back().at, each.at);
    points.push_back(each);
  }
  constexpr std::size_t maxPoints = 5000;
  if (points.size() < 2 || points.size() > maxPoints) return;
  const Rect bounds = RibbonBounds(points);
  if (!list.IsVisible(bounds)) return;
  if (sprite && !sprite->texture) return;

  Band band(points, Sides(points));
  double pictureLength = 0;
  if (sprite) {
    const double shown = points[0].width / sprite->Size().y * sprite->Size().x;
    constexpr double mostPictures = 2000;
    pictureLength = std::max(shown, length / mostPictures);
  }
  double passed = 0;
  for (std::size_t i = 0; i + 1 < points.size(); ++i) {
    const double piece = Distance(points[i].at, points[i + 1].at);
    if (sprite) {
      // Split the segment wherever one repetition of the sprite ends and the next begins.
      for (double from = 0; from < piece;) {
        const double start = (passed + from) / pictureLength, whole = std::floor(start + 1e-9);
        const double to = std::min(piece, (whole + 1) * pictureLength - passed);
        const double end = (passed + to) / pictureLength;
        band.Add(i, from / piece, to / piece, std::max(0.0, start - whole), std::min(1.0, end - whole), -1,
                 1);
        from = std::max(to, from + pictureLength * 1e-6);
      }
    } else {
      const double width = std::max({points[i].width, points[i + 1].width, softEdge});
      const double core = std::max(0.0, 1 - softEdge / width), rim = 1 + softEdge / width;
      band.Add(i, 0, 1, 0, 0, -core, core);
      band.Add(i, 0, 1, 0, 0, core, rim, 1, 0);
      band.Add(i, 0, 1, 0, 0, -rim, -core, 0, 1);
    }
    passed += piece;
  }
  list.DrawMesh(sprite ? *sprite->texture : Texture::White(), band.vertices, band.indices, bounds, {}, {},
                material, sprite ? sprite->uv : Uv{});
}

}  // namespace quill

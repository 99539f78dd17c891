#include "engine/render/sprite_mask.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/render/sorting_group.h"

namespace quill {

COMPONENT(SpriteMask);

namespace {

// Splits the sprite's outline, which is a triangle strip, into separate triangles.
std::vector<Polygon> PolygonsOf(const Sprite& sprite) {
  const auto corners = sprite.box.Corners();
  if (sprite.outline.empty()) return {Polygon(corners.begin(), corners.end())};
  const auto place = [&](Vec2 share) {
    return Vec2{Lerp(sprite.box.min.x, sprite.box.max.x, share.x),
                Lerp(sprite.box.max.y, sprite.box.min.y, share.y)};
  };
  std::vector<Polygon> pieces;
  for (std::size_t i = 2; i < sprite.outline.size(); ++i)
    pieces.push_back({place(sprite.outline[i - 2]), place(sprite.outline[i - 1]), place(sprite.outline[i])});
  return pieces;
}

}  // namespace

void SpriteMask::Describe(Type<SpriteMask>& type) {
  type.AddFields<&SpriteMask::sprite, &SpriteMask::customRange, &SpriteMask::frontOrder,
                 &SpriteMask::backOrder>();
}

bool SpriteMask::Covers(const Renderer& renderer) const {
  const auto* group = GetInParents<SortingGroup>();
  if (group && !renderer.Object().IsSelfOrDescendantOf(group->Object())) return false;
  return !customRange || (renderer.order > backOrder && renderer.order <= frontOrder);
}

void SpriteMask::AddShapes(std::vector<Polygon>& shapes) const {
  const Affine transform = DrawnTransform();
  for (Polygon each : sprite ? PolygonsOf(*sprite) : shape) {
    for (Vec2& corner : each) corner = transform.Point(corner);
    if (Area(each) < 0) std::ranges::reverse(each);
    shapes.push_back(std::move(each));
  }
}

Rect SpriteMask::Bounds() const { return sprite ? BoxOf(sprite->box, Object().World()) : Rect{}; }

}  // namespace quill

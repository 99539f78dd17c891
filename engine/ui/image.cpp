#include "engine/ui/image.h"

#include "engine/render/draw_list.h"
#include "engine/ui/units.h"

namespace quill {

COMPONENT(Image);

namespace {

Rect InUnits(const Rect& box) { return {box.min * unitsPerWorldUnit, box.max * unitsPerWorldUnit}; }

// Reduces an area and the texture coordinates to the filled part.
void Cut(Rect& area, Uv& uv, FillFrom from, double share) {
  const Vec2 size = area.Size();
  const float width = uv.right - uv.left, height = uv.bottom - uv.top, part = static_cast<float>(share);
  switch (from) {
    case FillFrom::Left:
      area.max.x = area.min.x + size.x * share;
      uv.right = uv.left + width * part;
      break;
    case FillFrom::Right:
      area.min.x = area.max.x - size.x * share;
      uv.left = uv.right - width * part;
      break;
    case FillFrom::Bottom:
      area.max.y = area.min.y + size.y * share;
      uv.top = uv.bottom - height * part;
      break;
    case FillFrom::Top:
    case FillFrom::Clockwise:
      area.min.y = area.max.y - size.y * share;
      uv.bottom = uv.top + height * part;
      break;
  }
}

// Draws the sprite as a pie that fills clockwise from the top.
void DrawPie(DrawList& list, const Sprite& sprite, const Rect& area, double share, const Affine& transform,
             const Color& color, const Material& material) {
  std::vector<MeshVertex> corners;
  const auto add = [&](Vec2 at) {  // relative to the area, 0 to 1 from the upper left
    const auto x = static_cast<float>(at.x), y = static_cast<float>(at.y);
    corners.push_back({static_cast<float>(Lerp(area.min.x, area.max.x, at.x)),
                       static_cast<float>(Lerp(area.max.y, area.min.y, at.y)),
                       sprite.uv.left + (sprite.uv.right - sprite.uv.left) * x,
                       sprite.uv.top + (sprite.uv.bottom - sprite.uv.top) * y});
  };
  const auto onEdge = [](double turn) {  // where a ray from the center meets the edge
    const Vec2 ray = FromAngle(90 - 360 * turn);
    const double reach = 0.5 / std::max(std::abs(ray.x), std::abs(ray.y));
    return Vec2{0.5 + ray.x * reach, 0.5 - ray.y * reach};
  };
  add({0.5, 0.5});
  add(onEdge(0));
  for (const double corner : {0.125, 0.375, 0.625, 0.875})
    if (corner < share) add(onEdge(corner));
  add(onEdge(share));
  std::vector<std::uint16_t> triangles;
  for (std::uint16_t i = 2; i < corners.size(); ++i)
    triangles.insert(triangles.end(), {0, static_cast<std::uint16_t>(i - 1), i});
  list.DrawMesh(*sprite.texture, corners, triangles, area, transform, color, material);
}

}  // namespace

void Image::Describe(Type<Image>& type) {
  type.InheritFrom<Graphic>();
  type.AddFields<&Image::sprite, &Image::fit, &Image::fillFrom, &Image::fill, &Image::face,
                 &Image::material>();
}

Rect Image::AreaOf(const Sprite* shown) const {
  const Rect frame = Frame().LocalRect();
  if (shown && fit == ImageFit::Natural) {
    const Rect drawn = InUnits(shown->box);
    return {frame.Center() + drawn.min, frame.Center() + drawn.max};
  }
  if (shown && fit == ImageFit::Keep) {
    const Vec2 available = frame.Size(), size = shown->Size();
    const Vec2 half = size * std::min(available.x / size.x, available.y / size.y) / 2;
    return {frame.Center() - half, frame.Center() + half};
  }
  if (!shown || face == Vec2{}) return frame;
  const Rect drawn = InUnits(shown->box);
  return {frame.min + face + drawn.min, frame.max - face + drawn.max};
}

void Image::Draw(const UiBrush& brush, const Affine& transform) const {
  const Sprite* shown = overrideSprite ? overrideSprite : sprite;
  const Color tint = color.WithAlpha(color.a * brush.alpha);
  if (tint.a <= 0 || fill <= 0) return;
  Rect area = AreaOf(shown);
  if (!shown) {
    Uv none;
    if (fill < 1) Cut(area, none, fillFrom, fill);
    brush.list.DrawRect(area, transform, tint);
    return;
  }
  if (!shown->texture) return;

  const Material look = grey ? Material{Shader::Grey, 1, {}} : material;
  if (fill >= 1) {
    brush.list.DrawNineSlice(*shown, area, transform, tint, look, unitsPerWorldUnit);
  } else if (fillFrom == FillFrom::Clockwise) {
    DrawPie(brush.list, *shown, area, fill, transform, tint, look);
  } else if (shown->IsSliced()) {  // stretched, not cut off, so that a bar keeps its round end
    Uv none;
    const double least = (shown->sliceLeft + shown->sliceRight) * unitsPerWorldUnit / area.Size().x;
    Cut(area, none, fillFrom, std::max(fill, least));
    brush.list.DrawNineSlice(*shown, area, transform, tint, look, unitsPerWorldUnit);
  } else {
    Uv uv = shown->uv;
    Cut(area, uv, fillFrom, Lerp(shown->fillFrom, shown->fillTo, fill));
    brush.list.DrawQuad(*shown->texture, uv, area, transform, tint, look);
  }
}

}  // namespace quill

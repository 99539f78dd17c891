#include "engine/render/sprite_renderer.h"

#include <cmath>

#include "engine/object/fields.h"
#include "engine/render/draw_list.h"
#include "engine/render/lighting.h"

namespace quill {

COMPONENT(SpriteRenderer);

void SpriteRenderer::Describe(Type<SpriteRenderer>& type) {
  type.InheritFrom<Renderer>();
  type.AddFields<&SpriteRenderer::sprite, &SpriteRenderer::color, &SpriteRenderer::flipX,
                 &SpriteRenderer::flipY, &SpriteRenderer::mode, &SpriteRenderer::size>();
}

namespace {

// The box of a sprite that is drawn at another size. The pivot keeps its relative position.
Rect Resized(const Rect& box, Vec2 size) {
  const Vec2 own = box.Size();
  const Vec2 factor{size.x != 0 ? std::abs(size.x) / own.x : 1, size.y != 0 ? std::abs(size.y) / own.y : 1};
  return {{box.min.x * factor.x, box.min.y * factor.y}, {box.max.x * factor.x, box.max.y * factor.y}};
}

}  // namespace

Rect SpriteRenderer::LocalBounds() const {
  if (!sprite) return {};
  const Rect box = mode == SpriteMode::Simple ? sprite->box : Resized(sprite->box, size);
  const bool mirrorX = flipX != (mode != SpriteMode::Simple && size.x < 0);
  const bool mirrorY = flipY != (mode != SpriteMode::Simple && size.y < 0);
  return {{mirrorX ? -box.max.x : box.min.x, mirrorY ? -box.max.y : box.min.y},
          {mirrorX ? -box.min.x : box.max.x, mirrorY ? -box.min.y : box.max.y}};
}

Rect SpriteRenderer::Bounds() const { return BoxOf(LocalBounds(), Object().World()); }

void SpriteRenderer::Draw(DrawList& list) const { DrawAt(DrawnTransform(), color, material, list); }

void SpriteRenderer::DrawRimLight(DrawList& list, const Lighting& light) const {
  Affine transform = DrawnTransform();
  transform.origin += light.toLight;
  DrawAt(transform, Color{}.WithAlpha(color.a * light.rimColor.a), {Shader::Flash, 1, light.rimColor}, list);
}

void SpriteRenderer::DrawAt(Affine transform, const Color& shown, const Material& look,
                            DrawList& list) const {
  if (!sprite || !sprite->texture) return;
  transform = transform * shape;
  const bool simple = mode == SpriteMode::Simple;
  if (flipX != (!simple && size.x < 0)) transform.xAxis = -transform.xAxis;
  if (flipY != (!simple && size.y < 0)) transform.yAxis = -transform.yAxis;
  if (simple)
    list.DrawSprite(*sprite, sprite->box, transform, shown, look);
  else if (mode == SpriteMode::Sliced)
    list.DrawNineSlice(*sprite, Resized(sprite->box, size), transform, shown, look);
  else
    list.DrawTiled(*sprite, Resized(sprite->box, size), transform, shown, look);
}

}  // namespace quill

#include "game/play/view/panorama.h"

#include "engine/object/fields.h"
#include "engine/render/draw_list.h"
#include "engine/render/solid_picture.h"

namespace quill {

COMPONENT(Panorama);

void Panorama::Describe(Type<Panorama>& type) {
  type.InheritFrom<SpriteRenderer>();
  type.AddFields<&Panorama::length>();
}

void Panorama::OnCreate() { Object().Add<SolidPicture>(); }

Rect Panorama::Bounds() const {
  const Rect middle = LocalBounds();
  return BoxOf({middle.min - Vec2{length, 0}, middle.max + Vec2{length, 0}}, Object().World());
}

void Panorama::Draw(DrawList& list) const {
  if (!sprite) return;
  for (const double side : {-length, 0.0, length})
    list.DrawSprite(*sprite, sprite->box, DrawnTransform() * Affine{.origin = {side, 0}}, color, material);
}

}  // namespace quill

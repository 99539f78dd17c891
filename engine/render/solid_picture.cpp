#include "engine/render/solid_picture.h"

#include "engine/render/sprite.h"
#include "engine/render/sprite_renderer.h"

namespace quill {

COMPONENT(SolidPicture);

void SolidPicture::OnStart() { order = Get<SpriteRenderer>()->order; }

bool SolidPicture::IsOpaque() const {
  const auto* picture = Get<SpriteRenderer>();
  return picture->IsActiveAndEnabled() && picture->sprite &&
         picture->sprite->solidTop > picture->sprite->solidBottom && picture->color.a >= 1 &&
         Object().World().xAxis.y == 0;
}

Rect SolidPicture::WorldArea() const {
  const auto* picture = Get<SpriteRenderer>();
  const Rect all = picture->Bounds();
  const Affine& transform = Object().World();
  return {{all.min.x, transform.Point({0, picture->sprite->solidBottom}).y},
          {all.max.x, transform.Point({0, picture->sprite->solidTop}).y}};
}

}  // namespace quill

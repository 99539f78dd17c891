#include "engine/render/sprite_mask.h"

#include "engine/object/fields.h"
#include "engine/render/draw_list.h"

namespace quill {

COMPONENT(SpriteMask);

void SpriteMask::Describe(Type<SpriteMask>& type) {
  type.Fields<&SpriteMask::sprite, &SpriteMask::alphaCutoff, &SpriteMask::customRange,
              &SpriteMask::frontOrder, &SpriteMask::backOrder>();
}

Rect SpriteMask::Bounds() const { return sprite ? BoxOf(sprite->box, Object().World()) : Rect{}; }

void SpriteMask::Draw(DrawList& list) const {
  if (!sprite || !sprite->texture) return;
  list.Quad(*sprite->texture, sprite->uv, sprite->box, Place(), {}, {Shader::Cutout, alphaCutoff});
}

}  // namespace quill

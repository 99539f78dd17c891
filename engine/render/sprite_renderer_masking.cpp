#include "engine/render/sprite_renderer_masking.h"

#include "engine/object/fields.h"
#include "engine/render/sprite_renderer.h"

namespace quill {

COMPONENT(SpriteRendererMasking);

void SpriteRendererMasking::Describe(Type<SpriteRendererMasking>& type) {
  type.AddFields<&SpriteRendererMasking::_spriteMaskInteraction>();
}

void SpriteRendererMasking::OnCreate() {
  for (SpriteRenderer* each : Object().GetAllInChildren<SpriteRenderer>(true))
    each->maskInteraction = _spriteMaskInteraction;
}

}  // namespace quill

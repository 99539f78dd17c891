#include "engine/widgets/game_buttons.h"

#include "engine/object/fields.h"
#include "engine/tween/tween.h"

namespace quill {

COMPONENT(HighlightedButton);
COMPONENT(MultiGraphicButton);

void MultiGraphicButton::Describe(Type<MultiGraphicButton>& type) {
  type.Inherit<Button>();
  type.Field("_graphic", &MultiGraphicButton::_graphic);
}

void MultiGraphicButton::OnStateChanged(ButtonState state, bool instant) {
  Button::OnStateChanged(state, instant);
  if (look != ButtonLook::Tint) return;
  for (const Ref<Graphic>& each : _graphic)
    if (each) Tint(*each, state, instant);
}

}  // namespace quill

#include "engine/widgets/multi_graphic_button.h"

#include "engine/object/fields.h"
#include "engine/ui/graphic.h"

namespace quill {

COMPONENT(MultiGraphicButton);

void MultiGraphicButton::Describe(Type<MultiGraphicButton>& type) {
  type.InheritFrom<Button>();
  type.AddFields<&MultiGraphicButton::_graphic>();
}

void MultiGraphicButton::OnStateChanged(ButtonState state, bool instant) {
  Button::OnStateChanged(state, instant);
  if (look != ButtonLook::Tint) return;
  for (const Ref<Graphic>& each : _graphic)
    if (each) Tint(*each, state, instant);
}

}  // namespace quill

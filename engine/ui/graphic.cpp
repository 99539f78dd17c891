#include "engine/ui/graphic.h"

namespace quill {

void Graphic::Describe(Type<Graphic>& type) {
  type.AddFields<&Graphic::color, &Graphic::touchable, &Graphic::reach, &Graphic::grey>();
}

UiFrame& Graphic::Frame() const {
  if (!frame) frame = Get<UiFrame>();
  if (!frame) frame = Object().Add<UiFrame>();
  return *frame;
}

}  // namespace quill

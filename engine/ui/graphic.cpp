#include "engine/ui/graphic.h"

namespace quill {

void Graphic::Describe(Type<Graphic>& type) {
  type.Field("color", &Graphic::color);
  type.Field("touchable", &Graphic::touchable);
  type.Field("reach", &Graphic::reach);
  type.Field("grey", &Graphic::grey);
}

UiFrame& Graphic::Frame() const {
  if (!frame) frame = Get<UiFrame>();
  if (!frame) frame = Object().Add<UiFrame>();
  return *frame;
}

}  // namespace quill

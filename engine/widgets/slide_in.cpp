#include "engine/widgets/slide_in.h"

#include "engine/object/fields.h"
#include "engine/tween/tween.h"

namespace quill {

COMPONENT(SlideIn);

void SlideIn::Describe(Type<SlideIn>& type) {
  type.Fields<&SlideIn::from, &SlideIn::delay, &SlideIn::seconds>();
}

void SlideIn::OnStart() {
  const Vec2 place = Object().LocalPosition();
  Object().SetLocalPosition(place + from);
  Tween::MoveLocal(Object(), place, seconds).With(Ease::OutBack).After(delay);
}

}  // namespace quill

#include "engine/widgets/slide_in.h"

#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "engine/ui/frame.h"

namespace quill {

COMPONENT(SlideIn);

void SlideIn::Describe(Type<SlideIn>& type) {
  type.AddFields<&SlideIn::from, &SlideIn::delay, &SlideIn::seconds>();
}

void SlideIn::OnStart() {
  UiFrame& frame = *Get<UiFrame>();
  const Vec2 target = frame.Position();
  frame.SetPosition(target + from);
  Tween::To(
      &frame, target, seconds, [&frame] { return frame.Position(); },
      [&frame](Vec2 at) { frame.SetPosition(at); })
      .With(Ease::OutBack)
      .After(delay);
}

}  // namespace quill

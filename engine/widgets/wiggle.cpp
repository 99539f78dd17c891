#include "engine/widgets/wiggle.h"

#include "engine/object/fields.h"
#include "engine/tween/tween.h"

namespace quill {

COMPONENT(Wiggle);

void Wiggle::Describe(Type<Wiggle>& type) { type.AddFields<&Wiggle::every, &Wiggle::swell, &Wiggle::time>(); }

void Wiggle::OnEnable() { Start(&Wiggle::WiggleRegularly); }

Routine Wiggle::WiggleRegularly() {
  for (;;) {
    co_await Seconds(every);
    Tween::ShakeAngle(Object(), 2 * time, {.strength = {10, 10}});
    co_await Tween::Scale(Object(), {swell, swell}, time);
    co_await Tween::Scale(Object(), {1, 1}, time);
  }
}

}  // namespace quill

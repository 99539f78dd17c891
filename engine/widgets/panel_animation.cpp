#include "engine/widgets/panel_animation.h"

#include "engine/object/fields.h"
#include "engine/ui/canvas.h"

namespace quill {

COMPONENT(FadeAnimation);

void FadeAnimation::Describe(Type<FadeAnimation>& type) {
  type.Field("_delay", &FadeAnimation::_delay);
  type.Field("_duration", &FadeAnimation::_duration);
}

void FadeAnimation::OnCreate() {
  CanvasGroup* group = Get<CanvasGroup>();
  const auto fade = [&](double from, double to) {
    return Tween::Value(this, from, to, _duration, [group](double alpha) { group->SetAlpha(alpha); })
        .After(_delay)
        .InRealTime()
        .Hold();
  };
  _tweenOpen = fade(0, group->Alpha());
  _tweenClose = fade(group->Alpha(), 0);
}

Routine FadeAnimation::Play(Tween tween) {
  for (Tween* each : {&_tweenOpen, &_tweenClose})
    if (each->Playing()) each->Complete();
  tween.Restart();
  co_await tween;
}

}  // namespace quill

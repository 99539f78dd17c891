// How the parts of a window move when it comes and goes.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/tween/tween.h"

namespace quill {

class IPanelAnimation {
 public:
  virtual ~IPanelAnimation() = default;
  virtual Routine Enter() = 0;
  virtual Routine Exit() = 0;
};

// Fades a canvas group up to the alpha that it was authored with, and down to nothing.
class FadeAnimation final : public Component, public IPanelAnimation {
 public:
  static void Describe(Type<FadeAnimation>& type);
  void OnCreate() override;
  Routine Enter() override { return Play(_tweenOpen); }
  Routine Exit() override { return Play(_tweenClose); }

 private:
  Routine Play(Tween tween);

  double _delay = 0;
  double _duration = 0.225;
  Tween _tweenOpen, _tweenClose;
};

}  // namespace quill

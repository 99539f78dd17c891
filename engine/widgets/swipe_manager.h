// Detects quick swipes anywhere on the screen.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"
#include "engine/ui/pointer.h"

namespace quill {

struct Touch;

class SwipeManager final : public Component, public PointerHandler {
 public:
  static void Describe(Type<SwipeManager>& type);

  double swipeThreshold = 50;  // pixels
  double timeThreshold = 0.3;
  Event<> OnSwipeLeft, OnSwipeRight, OnSwipeUp, OnSwipeDown;
  bool isInTimeThreshold = false;  // the last touch that ended was short enough for a swipe

  void OnFrame() override;
  bool OnDragBegin(const PointerEvent&) override;  // takes the drag, so that a swipe presses no button

 private:
  void CheckSwipe(const Touch& touch);
};

}  // namespace quill

#include "engine/widgets/swipe_manager.h"

#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(SwipeManager);

void SwipeManager::Describe(Type<SwipeManager>& type) {
  type.Fields<&SwipeManager::swipeThreshold, &SwipeManager::timeThreshold>();
}

void SwipeManager::OnFrame() {
  for (const Touch& touch : std::vector<Touch>(Input::Touches())) {
    if (touch.phase == TouchPhase::Began) {
      fingerDown = fingerUp = touch.position;
      fingerDownTime = Time::RealNow();
    } else if (touch.phase == TouchPhase::Ended) {
      fingerUp = touch.position;
      fingerUpTime = Time::RealNow();
      CheckSwipe();
    }
  }
}

bool SwipeManager::OnDragBegin(const PointerEvent& event) {
  return Distance(event.position, event.pressPosition) > swipeThreshold;
}

void SwipeManager::CheckSwipe() {
  isInTimeThreshold = fingerUpTime - fingerDownTime <= timeThreshold;
  if (!isInTimeThreshold) return;
  const Vec2 way = fingerUp - fingerDown;
  if (std::abs(way.x) > swipeThreshold) (way.x > 0 ? OnSwipeRight : OnSwipeLeft).Raise();
  if (std::abs(way.y) > swipeThreshold) (way.y > 0 ? OnSwipeUp : OnSwipeDown).Raise();
  fingerDown = fingerUp;
}

}  // namespace quill

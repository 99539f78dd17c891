#include "engine/widgets/swipe_manager.h"

#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(SwipeManager);

void SwipeManager::Describe(Type<SwipeManager>& type) {
  type.AddFields<&SwipeManager::swipeThreshold, &SwipeManager::timeThreshold>();
}

void SwipeManager::OnFrame() {
  for (const Touch& touch : std::vector<Touch>(Input::Touches()))
    if (touch.phase == TouchPhase::Ended) CheckSwipe(touch);
}

bool SwipeManager::OnDragBegin(const PointerEvent& event) {
  return Distance(event.position, event.pressPosition) > swipeThreshold;
}

void SwipeManager::CheckSwipe(const Touch& touch) {
  isInTimeThreshold = Time::ClampedRealNow() - touch.startedAt <= timeThreshold;
  if (!isInTimeThreshold) return;
  const Vec2 movement = touch.position - touch.start;
  if (std::abs(movement.x) > swipeThreshold) (movement.x > 0 ? OnSwipeRight : OnSwipeLeft).Raise();
  if (std::abs(movement.y) > swipeThreshold) (movement.y > 0 ? OnSwipeUp : OnSwipeDown).Raise();
}

}  // namespace quill

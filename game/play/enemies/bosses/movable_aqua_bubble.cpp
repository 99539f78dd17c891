#include "game/play/enemies/bosses/movable_aqua_bubble.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/play/enemies/bosses/bubble_shield.h"

namespace quill {

COMPONENT(MovableAquaBubble);

void MovableAquaBubble::Describe(Type<MovableAquaBubble>& type) {
  type.AddFields<&MovableAquaBubble::moveSpeed, &MovableAquaBubble::lifetime>();
}

void MovableAquaBubble::MoveTo(const Rect& newBounds) {
  constexpr double fast = 3;
  bounds = newBounds;
  target = RandomPlace();
  speedFactor = fast;
  auto& shield = *Get<BubbleShield>();
  shield.Deactivated.Add(this, &MovableAquaBubble::Vanish);
  shield.Activate();
  Invoke(&MovableAquaBubble::Burst, lifetime);
}

Vec2 MovableAquaBubble::RandomPlace() const {
  return {Random::Range(bounds.min.x, bounds.max.x), Random::Range(bounds.min.y, bounds.max.y)};
}

void MovableAquaBubble::OnFrame() {
  constexpr double near = 0.1;
  const Vec2 at = MoveTowards(Object().Position(), target, moveSpeed * speedFactor * Time::Delta());
  Object().SetPosition(at);
  if (Distance(at, target) >= near) return;
  target = RandomPlace();
  speedFactor = 1;
}

void MovableAquaBubble::Burst() { Get<BubbleShield>()->Deactivate(); }

void MovableAquaBubble::Vanish() { Object().Destroy(1); }

}  // namespace quill

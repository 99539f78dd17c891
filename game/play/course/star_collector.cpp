#include "game/play/course/star_collector.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/play/course/collectible.h"
#include "game/play/shots/balls/bounty_bullet.h"

namespace quill {

COMPONENT(StarCollector);

namespace {

constexpr double arrived = 0.05;

}  // namespace

void StarCollector::Describe(Type<StarCollector>& type) {
  type.AddFields<&StarCollector::attractForce, &StarCollector::minAttractForce>();
}

// The bounty bullet is the fastest shot, so its stars need more speed to catch up.
void StarCollector::OnCreate() {
  if (GetInParents<BountyBullet>()) minAttractForce *= 1.5;
}

void StarCollector::OnTrigger(const Trigger& touch) {
  auto* star = touch.other ? touch.other->GetInParents<StarCollectible>() : nullptr;
  const bool isKnown = std::ranges::any_of(stars, [star](const Pulled& each) { return each.star == star; });
  if (star && !isKnown) stars.push_back({star});
}

void StarCollector::OnPhysicsStep() {
  const Vec2 goal = Object().Position();
  std::erase_if(stars, [&](Pulled& each) {
    if (!each.star || each.star->IsPickedUp()) return true;
    SceneObject& star = each.star->Object();
    const Vec2 offset = goal - star.Position();
    const double distance = offset.Length();
    if (distance > 0)
      each.step = std::max({each.step, attractForce / distance * Time::Delta(), minAttractForce});
    star.SetPosition(distance <= each.step ? goal : star.Position() + offset / distance * each.step);
    if (Distance(goal, star.Position()) >= arrived) return false;
    each.star->PickUp();
    return true;
  });
}

}  // namespace quill

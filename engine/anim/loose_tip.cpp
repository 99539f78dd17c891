#include "engine/anim/loose_tip.h"

#include <cmath>

#include "engine/object/scene_object.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(LooseTip);

namespace {

constexpr double quickness = 14;  // rate at which the tip approaches its target angle, per second
// How far the tip must lean over before it changes sides, so that it doesn't flutter.
constexpr double sureOfSide = 0.25;

}  // namespace

void LooseTip::OnLateFrame() {
  const SceneObject* limb = Object().Parent();
  if (!limb) return;
  double angle = rest;
  const Vec2 hanging = limb->World().Direction(tip.Rotated(rest));
  if (hanging.y < 0) {
    if (side == 0 || std::abs(hanging.x) > sureOfSide * hanging.Length()) side = hanging.x < 0 ? -1 : 1;
    angle = limb->World().InverseDirection({side, 0}).Angle() - tip.Angle();
  }
  const double now = Object().LocalAngle();
  Object().SetLocalAngle(now + SignedAngle(angle - now) * (1 - std::exp(-quickness * Time::Delta())));
}

}  // namespace quill

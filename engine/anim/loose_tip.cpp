#include "engine/anim/loose_tip.h"

#include <cmath>

#include "engine/object/scene_object.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(LooseTip);

namespace {

constexpr double quickness = 14;     // of the way left, in a second
constexpr double sureOfSide = 0.25;  // upright ones would flutter from side to side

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

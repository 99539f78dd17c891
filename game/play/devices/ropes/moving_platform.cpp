#include "game/play/devices/ropes/moving_platform.h"

#include "engine/object/fields.h"
#include "engine/physics/joint.h"

namespace quill {

COMPONENT(MovingPlatform);

void MovingPlatform::Describe(Type<MovingPlatform>& type) {
  type.AddFields<&MovingPlatform::_speedForward, &MovingPlatform::_speedBack>();
}

void MovingPlatform::OnPhysicsStep() {
  auto& slider = *Get<SliderJoint>();
  const LimitState end = slider.GetLimitState();
  if (end == LimitState::Between) return;
  JointMotor motor = slider.Motor().value_or(JointMotor{});
  motor.speed = end == LimitState::AtLower ? _speedForward : _speedBack;
  slider.SetMotor(motor);
}

}  // namespace quill

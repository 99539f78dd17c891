#include "engine/physics/joint.h"

#include <algorithm>

#include "engine/physics/solver.h"

namespace quill {

namespace {

float Radians(double degrees) { return static_cast<float>(degrees * degreesToRadians); }

}  // namespace

void JointLimits::Describe(Type<JointLimits>& type) {
  type.AddFields<&JointLimits::lower, &JointLimits::upper>();
}

void JointMotor::Describe(Type<JointMotor>& type) {
  type.AddFields<&JointMotor::speed, &JointMotor::strength>();
}

void Joint::Describe(Type<Joint>& type) {
  type.AddFields<&Joint::connectedBody, &Joint::anchor, &Joint::connectedAnchor, &Joint::collide>();
}

void Joint::OnCreate() { MeasureRestAngle(); }
void Joint::OnEnable() { Solver::Enter(*this); }
void Joint::OnDisable() { Solver::Leave(*this); }
void Joint::Changed() { Solver::Rebuild(*this); }

void Joint::MeasureRestAngle() {
  const Body* own = Object().GetInParents<Body>();
  const double base = connectedBody ? connectedBody->Object().Angle() : 0;
  restAngle = (own ? own->Object().Angle() : Object().Angle()) - base;
}

void Joint::SetConnectedBody(Body* body) {
  if (connectedBody.Get() == body && connectedBody.Identity() == Ref<Body>(body).Identity()) return;
  connectedBody = body;
  MeasureRestAngle();
  Changed();
}

void Joint::SetAnchor(Vec2 newAnchor) {
  anchor = newAnchor;
  Changed();
}

void Joint::SetConnectedAnchor(std::optional<Vec2> newAnchor) {
  connectedAnchor = newAnchor;
  Changed();
}

bool Joint::IsActive() const {
  Solver::ApplyPendingChanges();
  return made;
}

// --- Joint types

COMPONENT(FixedJoint);
b2Joint* FixedJoint::Make(JointSetup& place) const {
  auto definition = place.Start<b2WeldJointDef>(collide);
  definition.referenceAngle = place.b->GetAngle() - place.a->GetAngle();
  return Solver::World().CreateJoint(&definition);
}

COMPONENT(HingeJoint);
void HingeJoint::Describe(Type<HingeJoint>& type) {
  type.InheritFrom<Joint>();
  type.AddFields<&HingeJoint::limits, &HingeJoint::motor>();
}
b2Joint* HingeJoint::Make(JointSetup& place) const {
  auto definition = place.Start<b2RevoluteJointDef>(collide);
  definition.referenceAngle = place.restAngle;
  if (limits) {
    definition.enableLimit = true;
    definition.lowerAngle = Radians(std::min(limits->lower, limits->upper));
    definition.upperAngle = Radians(std::max(limits->lower, limits->upper));
  }
  if (motor) {
    definition.enableMotor = true;
    definition.motorSpeed = Radians(motor->speed);
    definition.maxMotorTorque = static_cast<float>(motor->strength);
  }
  return Solver::World().CreateJoint(&definition);
}
void HingeJoint::SetLimits(std::optional<JointLimits> degrees) {
  limits = degrees;
  Changed();
}

COMPONENT(SliderJoint);
void SliderJoint::Describe(Type<SliderJoint>& type) {
  type.InheritFrom<Joint>();
  type.AddFields<&SliderJoint::direction, &SliderJoint::limits, &SliderJoint::motor>();
}
b2Joint* SliderJoint::Make(JointSetup& place) const {
  auto definition = place.Start<b2PrismaticJointDef>(collide);
  definition.referenceAngle = place.b->GetAngle() - place.a->GetAngle();
  const Vec2 axis = Object().World().Direction(FromAngle(direction)).Normalized();
  definition.localAxisA = place.a->GetLocalVector(ToSolver(axis));
  if (limits) {
    definition.enableLimit = true;
    definition.lowerTranslation = static_cast<float>(std::min(limits->lower, limits->upper));
    definition.upperTranslation = static_cast<float>(std::max(limits->lower, limits->upper));
  }
  if (motor) {
    definition.enableMotor = true;
    definition.motorSpeed = static_cast<float>(motor->speed);
    definition.maxMotorForce = static_cast<float>(motor->strength);
  }
  return Solver::World().CreateJoint(&definition);
}
void SliderJoint::SetMotor(std::optional<JointMotor> newMotor) {
  motor = newMotor;
  auto* slider = static_cast<b2PrismaticJoint*>(made);
  if (!slider) return;
  slider->EnableMotor(motor.has_value());
  if (!motor) return;
  slider->SetMotorSpeed(static_cast<float>(motor->speed));
  slider->SetMaxMotorForce(static_cast<float>(motor->strength));
}
LimitState SliderJoint::GetLimitState() const {
  constexpr double near = 0.01;  // tolerance, since limits give way slightly
  if (!limits || !IsActive()) return LimitState::Between;
  const double travel = static_cast<b2PrismaticJoint*>(made)->GetJointTranslation();
  if (travel <= limits->lower + near) return LimitState::AtLower;
  return travel >= limits->upper - near ? LimitState::AtUpper : LimitState::Between;
}

COMPONENT(DistanceJoint);
void DistanceJoint::Describe(Type<DistanceJoint>& type) {
  type.InheritFrom<Joint>();
  type.AddFields<&DistanceJoint::distance, &DistanceJoint::maximumOnly>();
}
b2Joint* DistanceJoint::Make(JointSetup& place) const {
  auto definition = place.Start<b2DistanceJointDef>(collide);
  const float now = b2Distance(place.a->GetWorldPoint(place.anchorA), place.b->GetWorldPoint(place.anchorB));
  definition.length = std::max(distance ? static_cast<float>(*distance) : now, 0.01f);
  definition.minLength = maximumOnly ? 0 : definition.length;
  definition.maxLength = definition.length;
  return Solver::World().CreateJoint(&definition);
}
void DistanceJoint::SetDistance(std::optional<double> newDistance) {
  distance = newDistance;
  Changed();
}
void DistanceJoint::SetMaximumOnly(bool on) {
  maximumOnly = on;
  Changed();
}

}  // namespace quill

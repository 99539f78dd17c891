// Joints connect the body of their object to another body, or to the world if no other body is set. They keep
// their settings while disabled and when they get another connected body.
#pragma once

#include <optional>

#include "engine/object/component.h"
#include "engine/object/fields.h"

class b2Joint;

namespace quill {

class Body;

class Joint : public Component {
 public:
  static void Describe(Type<Joint>& type);

  Body* ConnectedBody() const { return connectedBody.Get(); }
  void SetConnectedBody(Body* body);
  Vec2 Anchor() const { return anchor; }  // in this object's frame
  void SetAnchor(Vec2 anchor);
  // In the frame of the connected body, or in world space. If not set, it is the position of the joint's own
  // anchor at the moment when the joint takes effect.
  void SetConnectedAnchor(std::optional<Vec2> anchor);
  // True while the joint is in effect. Both bodies must exist and be simulated.
  bool IsActive() const;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 protected:
  friend class Solver;

  virtual b2Joint* Make(class JointSetup& place) const = 0;
  void Changed();  // recreates the joint before the next step
  void MeasureRestAngle();

  Ref<Body> connectedBody;
  Vec2 anchor;
  std::optional<Vec2> connectedAnchor;
  bool collide = false;
  double restAngle = 0;  // angle between the bodies at setup; limits are relative to it
  b2Joint* made = nullptr;
};

// Welds two bodies together.
class FixedJoint final : public Joint {
 private:
  b2Joint* Make(JointSetup& place) const override;
};

struct JointLimits {
  double lower = 0, upper = 0;
  static void Describe(Type<JointLimits>& type);
};
struct JointMotor {
  double speed = 0;         // degrees or units per second
  double strength = 10000;  // maximum torque or force
  static void Describe(Type<JointMotor>& type);
};

NAMED_ENUM(LimitState, Between, AtLower, AtUpper)

// Lets the bodies rotate around the anchor.
class HingeJoint final : public Joint {
 public:
  static void Describe(Type<HingeJoint>& type);
  void SetLimits(std::optional<JointLimits> degrees);

 private:
  b2Joint* Make(JointSetup& place) const override;
  std::optional<JointLimits> limits;
  std::optional<JointMotor> motor;
};

// Lets the bodies slide along a line without rotating.
class SliderJoint final : public Joint {
 public:
  static void Describe(Type<SliderJoint>& type);
  void SetMotor(std::optional<JointMotor> motor);
  const std::optional<JointMotor>& Motor() const { return motor; }
  LimitState GetLimitState() const;

 private:
  b2Joint* Make(JointSetup& place) const override;
  double direction = 0;  // degrees, in this object's frame
  std::optional<JointLimits> limits;
  std::optional<JointMotor> motor;
};

// Keeps two anchors at a fixed distance, or limits their distance like a rope.
class DistanceJoint final : public Joint {
 public:
  static void Describe(Type<DistanceJoint>& type);
  std::optional<double> Distance() const { return distance; }
  void SetDistance(std::optional<double> distance);  // if not set, the distance when the joint takes effect
  void SetMaximumOnly(bool on);

 private:
  b2Joint* Make(JointSetup& place) const override;
  std::optional<double> distance;
  bool maximumOnly = false;
};

}  // namespace quill

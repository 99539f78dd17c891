// Joints tie the body on their object to another one, or to the world where none is named. They can be
// switched off (SetEnabled) and given another body without losing their settings.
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
  // In the connected body's frame, or in the world. Where none is set, it is wherever the anchor lies when
  // the joint takes hold.
  void SetConnectedAnchor(std::optional<Vec2> anchor);
  // Both bodies are there and simulated.
  bool Holds() const;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 protected:
  friend class Solver;

  virtual b2Joint* Make(class JointPlace& place) const = 0;
  void Changed();  // the joint is made anew before the next step
  void MeasureRest();

  Ref<Body> connectedBody;
  Vec2 anchor;
  std::optional<Vec2> connectedAnchor;
  bool collide = false;
  double restAngle = 0;  // between the bodies when the joint was set up; limits count from there
  b2Joint* made = nullptr;
};

// Makes two bodies one.
class FixedJoint final : public Joint {
 private:
  b2Joint* Make(JointPlace& place) const override;
};

struct JointLimits {
  double lower = 0, upper = 0;
  static void Describe(Type<JointLimits>& type);
};
struct JointMotor {
  double speed = 0;         // degrees or units per second
  double strength = 10000;  // the greatest torque or force
  static void Describe(Type<JointMotor>& type);
};

NAMED_ENUM(LimitState, Between, AtLower, AtUpper)

// Turns about its anchor.
class HingeJoint final : public Joint {
 public:
  static void Describe(Type<HingeJoint>& type);
  void SetLimits(std::optional<JointLimits> degrees);

 private:
  b2Joint* Make(JointPlace& place) const override;
  std::optional<JointLimits> limits;
  std::optional<JointMotor> motor;
};

// Slides along a line, without turning.
class SliderJoint final : public Joint {
 public:
  static void Describe(Type<SliderJoint>& type);
  void SetMotor(std::optional<JointMotor> motor);
  const std::optional<JointMotor>& Motor() const { return motor; }
  LimitState Limit() const;

 private:
  b2Joint* Make(JointPlace& place) const override;
  double direction = 0;  // degrees, in this object's frame
  std::optional<JointLimits> limits;
  std::optional<JointMotor> motor;
};

// Keeps two points apart, or at most so far apart.
class DistanceJoint final : public Joint {
 public:
  static void Describe(Type<DistanceJoint>& type);
  std::optional<double> Distance() const { return distance; }
  void SetDistance(std::optional<double> distance);  // what it is when the joint takes hold, if not set
  void SetMaximumOnly(bool on);

 private:
  b2Joint* Make(JointPlace& place) const override;
  std::optional<double> distance;
  bool maximumOnly = false;
};

}  // namespace quill

// A body moves the colliders of its own object and of the objects below it in the hierarchy, down to the next
// body. Forces and contacts move a dynamic body. A kinematic body moves by its own velocity, or with its
// object. A static body stands still.
#pragma once

#include <optional>
#include <vector>

#include "engine/object/component.h"
#include "engine/object/fields.h"

class b2Body;
class b2Joint;

namespace quill {

class Collider;
class Joint;

NAMED_ENUM(BodyType, Dynamic, Kinematic, Static)

struct Pose {
  Vec2 position;
  double angle = 0;  // degrees
};

class Body final : public Component {
 public:
  static void Describe(Type<Body>& type);

  // Changing the type keeps position and velocity, so an animated limb turns dynamic right where it is.
  BodyType Kind() const { return kind; }
  void SetKind(BodyType kind);
  // When off, the body and all its colliders are removed from the physics world.
  void SetSimulated(bool on);

  // The mass is always set explicitly. It doesn't change when colliders are added or removed.
  double Mass() const { return mass; }
  void SetMass(double mass);
  Vec2 WorldMassCenter() const;
  double GravityScale() const { return gravityScale; }
  void SetGravityScale(double scale);
  double Drag() const { return drag; }
  void SetDrag(double drag);
  double AngularDrag() const { return angularDrag; }
  void SetAngularDrag(double drag);

  Vec2 Velocity() const;
  void SetVelocity(Vec2 velocity);
  double AngularVelocity() const;  // degrees per second
  void SetAngularVelocity(double degreesPerSecond);
  Vec2 VelocityAt(Vec2 worldPoint) const;
  double Speed() const { return Velocity().Length(); }

  // A force acts during the next physics step, an impulse changes the velocity at once. Both wake the body.
  void AddForce(Vec2 force);
  void AddForceAt(Vec2 force, Vec2 worldPoint);
  void AddImpulse(Vec2 impulse);
  void AddImpulseAt(Vec2 impulse, Vec2 worldPoint);

  // Locks movement along an axis, or rotation. A body with all three frozen moves with its parent instead.
  void Freeze(bool x, bool y, bool rotation);
  void FreezeRotation(bool on) { Freeze(freezeX, freezeY, on); }

  bool Awake() const;
  void Wake();
  void SetMaySleep(bool may);
  // Continuous collision detection for small, fast bodies: they are also swept against other moving bodies,
  // not only against static ones. Their triggers don't miss anything on the way either, and report overlaps
  // in the order in which they happened.
  void SetContinuousCollision(bool on);
  // A walker doesn't trip over the sides of obstacles up to `StepHeight()`. Its grip depends only on its own
  // friction, not on that of the ground.
  void SetIsWalker(bool on);
  double StepHeight() const { return stepHeight; }

  // When on, a kinematic body with a parent body carries what stands on it, like a moving platform. When off,
  // it only pushes things, like a limb.
  void SetIsPlatform(bool on);

  // The colliders that currently belong to this body.
  const std::vector<Collider*>& Colliders() const;
  // Makes the current colliders of both bodies ignore each other, or undoes that.
  void Ignore(const Body& other, bool ignored = true);

  // The poses before and after the last physics step, to interpolate between them when drawing. They are
  // equal unless the solver moved the body.
  const Pose& PreviousPose() const { return previousPose; }
  const Pose& CurrentPose() const { return currentPose; }
  Vec2 SolvedMassCenter() const;  // center of mass after the last step
  // True if the solver moved the body in the last step and nothing else has moved its object since.
  bool IsInterpolated() const;
  // True if the solver moves this body; false if its parent, an animator or game code does.
  bool IsMovedBySolver() const;
  // The load resting on the body, expressed as mass. Computed from the contacts of the last step.
  double Load() const;

  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void OnParentChanged() override;

 private:
  friend class Solver;

  // How the solver treats the body. A `Posed` body, such as an animated limb, follows its parent body and
  // can't be pushed. So does a `Platform`, but it also carries what stands on it.
  enum class SolverRole : unsigned char { Static, Kinematic, Posed, Platform, Dynamic };

  bool Frozen() const { return freezeX && freezeY && freezeRotation; }
  b2Body* SolverBodyIfPushable() const;

  BodyType kind = BodyType::Dynamic;
  bool simulated = true;
  bool freezeX = false, freezeY = false, freezeRotation = false;
  bool maySleep = true;
  bool startAwake = true;
  bool continuous = false;
  bool walker = false;
  double stepHeight = 0.15;
  bool carries = false;
  double mass = 1;
  double gravityScale = 1;
  double drag = 0;
  double angularDrag = 0.05;
  std::optional<Vec2> massCenter;
  std::optional<double> inertia;
  Vec2 velocity;  // only used while `solid` is null
  double angularVelocity = 0;

  b2Body* solid = nullptr;
  b2Joint* rail = nullptr;  // constraint for a frozen x or y
  Ref<Body> carrier;        // the nearest body above this one in the hierarchy, or null
  std::vector<Collider*> colliders;
  Pose previousPose, currentPose;
  unsigned syncedMoveCount = 0;  // the object's `MoveCount()` when the solver last moved it
  float radians = 0;             // angle in the solver, which isn't wrapped at full turns
  float restTime = 0;            // seconds spent below the sleep thresholds
  unsigned visit = 0;
  int simulatedIndex = -1;
  SolverRole solverRole = SolverRole::Dynamic;
  bool isMassOutdated = false;
  bool neverAwake = false;  // asleep since it was created, so its contacts were never evaluated
};

}  // namespace quill

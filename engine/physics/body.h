// A body moves the colliders on its object and below, down to the next body. Dynamic ones obey forces and
// contacts, kinematic ones their velocity or whoever moves their object, static ones stand still.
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

  // Changing the type keeps place and velocity, so that a posed limb turns dynamic where it is.
  BodyType Kind() const { return kind; }
  void SetKind(BodyType kind);
  // A body that is not simulated is out of the world with all its colliders.
  void SetSimulated(bool on);

  // The mass is set, never derived: it stays when colliders come and go.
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

  // A force acts over the coming physics step, an impulse at once. Both wake the body.
  void AddForce(Vec2 force);
  void AddForceAt(Vec2 force, Vec2 worldPoint);
  void AddImpulse(Vec2 impulse);
  void AddImpulseAt(Vec2 impulse, Vec2 worldPoint);

  // What the solver may not change. A body frozen in all three rides on its parent.
  void Freeze(bool x, bool y, bool rotation);
  void FreezeRotation(bool on) { Freeze(freezeX, freezeY, on); }

  bool Awake() const;
  void Wake();
  void SetMaySleep(bool may);
  // Fast small bodies: swept against other moving bodies as well, not only against static ones. Their
  // triggers miss nothing on the way either, and hear of it in order.
  void SetContinuous(bool on);
  // A walker's holder does not trip over the sides of what is no higher than its step, and its own friction
  // alone decides its grip.
  void SetWalker(bool on);
  double StepHeight() const { return stepHeight; }

  // A kinematic body below another one takes along what stands on it: a deck, a platform. The others only
  // push, as limbs do.
  void SetCarries(bool on);

  // The colliders that belong to this body now.
  const std::vector<Collider*>& Colliders() const;
  // Those of the two bodies never touch each other.
  void Ignore(const Body& other, bool ignored = true);

  // Places before and after the last physics step, for drawing in between. Equal unless the solver moved it.
  const Pose& PreviousPose() const { return previousPose; }
  const Pose& CurrentPose() const { return currentPose; }
  Vec2 Middle() const;  // the centre of its mass after that step
  // The solver moved it in the last step, and nobody else has since.
  bool IsBetweenPoses() const;
  // Whether the solver moves this body, rather than its parent, an animator or game code.
  bool MovedBySolver() const;
  // How much presses on it from above, as the mass that would do so by lying there.
  double Load() const;

  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void OnParentChanged() override;

 private:
  friend class Solver;

  // What the body is to the solver. Posed ones and decks ride on another body and cannot be pushed.
  enum class Part : unsigned char { Static, Kinematic, Posed, Deck, Dynamic };

  bool Frozen() const { return freezeX && freezeY && freezeRotation; }
  bool Moves() const;  // by its own velocity
  b2Body* Pushable() const;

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
  Vec2 velocity;  // while there is no solid
  double angularVelocity = 0;

  b2Body* solid = nullptr;
  b2Joint* rail = nullptr;  // holds a frozen x or y
  Ref<Body> carrier;        // the body above, on which posed ones and decks ride
  std::vector<Collider*> colliders;
  Pose previousPose, currentPose;
  unsigned carriedMove = 0;  // the object's MoveCount when the solver last carried it
  float radians = 0;         // as the solver counts them, full turns included
  float restTime = 0;        // below the sleep limits
  unsigned visit = 0;
  int mover = -1;  // place in the solver's list
  Part part = Part::Dynamic;
  bool massIsOld = false;
  bool feelsNothing = false;  // has slept since it was made
};

}  // namespace quill

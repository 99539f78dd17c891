// The flight of shots, and what deflects them: a fan's wind, water, trampolines.
//
// The real shot, the dotted preview of its path and the targeting of skills all simulate the same steps with
// Flight. That keeps the preview exact, even when several things deflect one shot.
#pragma once

#include "engine/object/component.h"
#include "game/base/layer.h"
#include "game/base/registered.h"

namespace quill {

inline constexpr double shooterGraceTime = 0.2;  // seconds after firing in which a shot can't hit its shooter

struct Flight {
  Vec2 position, velocity;
  double gravityScale = 0;  // without external influence
  double drag = 0;
  bool isHeavy = false;  // unaffected by wind and trampolines
  int layer = Layer::playerProjectile;
  const SceneObject* shot = nullptr;  // null for a preview

  // Effective values for the next step, set by ApplyDeflectors.
  double effectiveGravityScale = gravityScale;
  double effectiveDrag = drag;

  bool hasHitObject = false;  // since the last step; always false for a preview

  // State that Water keeps between steps.
  bool isInWater = false;
  bool isSkimming = false;  // entered the water fast enough to curve back up out of it

  void ApplyDeflectors();  // applies all ShotDeflector objects
  void Move();             // one physics step, computed as the solver does
  void Bounce(Vec2 surface, Vec2 normal);
};

class ShotDeflector : public Registered<ShotDeflector> {
 public:
  // Called at each step of every flight. The implementation checks whether the position is in its range.
  virtual void Deflect(Flight& flight) const = 0;

 protected:
  friend struct Flight;
  ~ShotDeflector() = default;
};

// Lets ShotDeflector objects deflect a body. Every Projectile has this component.
class FlyingShot final : public Component {
 public:
  bool isHeavy = false;

  void OnEnable() override;
  void OnPhysicsStep() override;
  void OnContact(const Contact&) override { flight.hasHitObject = true; }

 private:
  Flight flight;
};

}  // namespace quill

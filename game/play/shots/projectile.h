// A shot of the player: launched once, and over when it has landed or left the play area.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"

namespace quill {

class Body;
class TrailRenderer;

class Projectile : public Component {
 public:
  static void Describe(Type<Projectile>& type);

  int bossDamage = 0;       // that its hits do to bosses
  double boostPercent = 0;  // by which a boosted shot is stronger

  Event<> projectileDisabled;  // the shot is over; may come more than once

  void Shoot(Vec2 direction, double force);
  virtual void ApplyBoost() = 0;

  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override;

 protected:
  // For kinds that a tap sets off: there is one now, it is meant for the shot, and comes not too early.
  bool ActivationRequirementsMet() const;
  double timeAlive = 0;  // seconds; such kinds count them

  static constexpr double lowest = -50, highest = 180, reach = 100;

  Ref<Body> rb;
  Ref<TrailRenderer> trail;
  double initialXPos = 0;
};

}  // namespace quill

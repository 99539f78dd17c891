// How shots fly, and the places that bend their way: a fan's stream, water, a trampoline.
//
// The shot, the dots that show where it will go, and a skill's aim all take the same steps with the same
// value. So they agree, even where several places work on one flight.
#pragma once

#include "engine/object/component.h"
#include "game/base/listed.h"

namespace quill {

// In which a shot gets clear of whoever fired it.
inline constexpr double clearTime = 0.2;  // seconds

struct Flight {
  Vec2 position, velocity;
  double gravityScale = 0;  // its own
  double ownDrag = 0;
  bool isHeavy = false;               // no wind turns it, and no cloth throws it back
  const SceneObject* shot = nullptr;  // none for a path that is only shown

  // What the coming step works with.
  double pull = gravityScale;
  double drag = ownDrag;

  // What water remembers of it.
  bool isInWater = false;
  bool skims = false;  // it came in fast

  void Bend();  // by every place that it is in
  void Move();  // as the solver will
  void ThrowBack(Vec2 surface, Vec2 normal);
};

class BendsFlight : public Listed<BendsFlight> {
 public:
  // Asked for each step of every flight, wherever it is.
  virtual void Bend(Flight& flight) const = 0;

 protected:
  friend struct Flight;
  ~BendsFlight() = default;
};

// Makes a body fly so. Who carries none is bent by nobody.
class FlyingShot final : public Component {
 public:
  bool isHeavy = false;

  void OnEnable() override;
  void OnPhysicsStep() override;

 private:
  Flight flight;
};

}  // namespace quill

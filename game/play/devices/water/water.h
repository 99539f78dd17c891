// The sea below a level. It carries what floats, slows what sinks, lets fast shots skim out again, and waves
// and splashes. The first stage's water stays under the view for the whole level, and rises or falls to where
// the later stages have theirs.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/one.h"
#include "engine/physics/water_skin.h"
#include "game/play/hits/flight.h"
#include "game/play/level/starts_with_level.h"

namespace quill {

class Body;
class Water;

// --- How things get on with the water

// Is told when it gets into the water, and with nothing when it is out again.
class IWaterObject {
 public:
  virtual void SetWater(Water* water) = 0;

 protected:
  ~IWaterObject() = default;
};

// Whoever finds his own way in the water: it splashes where he goes, and leaves him alone.
class ISkipWaterBuoyancy {
 protected:
  ~ISkipWaterBuoyancy() = default;
};

// Flies and falls through it as through air: no splash, no bubbles, no other way.
class SkipWaterInteraction final : public Component {};

// Is lifted like anything else, but never slowed; a fast shot dives on instead of skimming out.
class SkipWaterDrag final : public Component {};

// --- The water itself

class Water final : public StartsWithLevel, public BendsFlight, public One<Water> {
 public:
  static void Describe(Type<Water>& type);

  double LevelAt(double x) const { return Object().Position().y + skin.HeightAt(x); }
  bool IsReady() const { return !isMoving; }  // at the height that this stage wants

  double ModifyGravity(double gravityScale) const;  // for fast shots: they rise
  void Bend(Flight& flight) const override;
  void SpawnSplashAt(Vec2 position, double size = 1);

  void OnCreate() override;
  void OnDestroy() override;
  void OnPhysicsStep() override;
  void OnLateFrame() override;
  void OnTrigger(const Trigger& trigger) override;
  void OnTriggerExit(const Trigger& trigger) override;

 private:
  struct Swimmer {
    Ref<Body> body;
    int colliders = 0;  // of its own that are in the water
    double width = 0;
    double drag = 0, angularDrag = 0;  // its own, in the air
  };
  struct Noise {
    double x, time;
  };

  void Init() override;
  void MoveTo(double height);
  std::vector<Swimmer>::iterator Find(const Body* body);
  void Enter(Swimmer& swimmer);
  void Leave(const Swimmer& swimmer);
  void Lift(const Swimmer& swimmer);
  void Splash(const Body& body, double speed, double width);
  void MeetBeam(Vec2 from, Vec2 to);
  void LeaveTrail(Body& shot);

  TemplateName _splash, _underwaterTrail;
  double _gravityScale = 2;        // of fast shots, upwards
  double _velocityThreshold = 20;  // of fast shots
  double _drag = 5, _angularDrag = 5;
  double _velocityHitDamp = 0.5;

  WaterSkin skin{160};
  std::vector<Swimmer> swimmers;
  std::vector<Noise> splashes;  // of the last moment
  double splashesFrom = 0;      // game time
  bool isMoving = false;
};

}  // namespace quill

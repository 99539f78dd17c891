// The water of a level, with its waves and splashes. It lifts floating bodies, slows sinking ones, and makes
// fast shots curve back up out of the water. The first stage's `Water` serves the whole level: it follows the
// camera. The `Water` of a later stage only sets the new height, and is then removed.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/singleton.h"
#include "engine/physics/water_surface.h"
#include "game/play/hits/flight.h"
#include "game/play/level/starts_with_level.h"

namespace quill {

class Body;
class Water;

// --- How objects behave in water

// Receives the water when the object enters it, and null when the object leaves it.
class IWaterObject {
 public:
  virtual void SetWater(Water* water) = 0;

 protected:
  ~IWaterObject() = default;
};

// For objects that handle water themselves: they cause splashes, but are neither lifted nor slowed.
class ISkipWaterBuoyancy {
 protected:
  ~ISkipWaterBuoyancy() = default;
};

// Makes the water ignore an object: there are no splashes or bubbles, and its path doesn't change.
class SkipWaterInteraction final : public Component {};

// Frees an object from the drag of the water, but not from its lift. Fast shots with this component keep
// sinking instead of curving back up out of the water.
class SkipWaterDrag final : public Component {};

// --- The water

class Water final : public StartsWithLevel, public ShotDeflector, public Singleton<Water> {
 public:
  static void Describe(Type<Water>& type);

  double SurfaceYAt(double x) const { return Object().Position().y + skin.HeightAt(x); }
  bool IsReady() const { return !isMoving; }  // false while it moves to the height of a new stage

  double ModifyGravity(double gravityScale) const;  // gravity scale of fast shots, which rise in water
  void Deflect(Flight& flight) const override;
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
    int colliders = 0;  // how many of the body's colliders are in the water
    double width = 0;
    double drag = 0, angularDrag = 0;  // the body's own values, in air
  };
  struct RecentSplash {
    double x, time;
  };

  void Init() override;
  void MoveTo(double height);
  std::vector<Swimmer>::iterator FindSwimmer(const Body* body);
  void Enter(Swimmer& swimmer);
  void Leave(const Swimmer& swimmer);
  void Lift(const Swimmer& swimmer);
  void Splash(const Body& body, double speed, double width);
  void SplashFromBeam(Vec2 from, Vec2 to);
  void LeaveBubbleTrail(Body& shot);

  TemplateName _splash, _underwaterTrail;
  double _gravityScale = 2;        // upward gravity of fast shots
  double _velocityThreshold = 20;  // minimum speed of fast shots
  double _drag = 5, _angularDrag = 5;
  double _velocityHitDamp = 0.5;

  WaterSurface skin{160};
  std::vector<Swimmer> swimmers;
  std::vector<RecentSplash> splashes;  // during the last second
  double noSplashBefore = 0;           // game time before which bodies fall in without a splash
  bool isMoving = false;
};

}  // namespace quill

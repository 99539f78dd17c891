// How whatever hovers gets about: it rests a moment, then glides to another place of its fly area. It stays
// in sight and out of rock and walls, wherever that area lies.
#pragma once

#include <functional>
#include <optional>

#include "engine/data/polygon.h"
#include "engine/object/type.h"
#include "engine/tween/tween.h"
#include "game/play/enemies/fliers/air.h"

namespace quill {

class PolygonCollider;
class SceneObject;

class Cruise {
 public:
  static void Describe(Type<Cruise>& type);

  // Where it is now, it stays: the area may belong to the flier itself.
  void SetFlyArea(const PolygonCollider& area);
  // Whatever else moves it ends. In a curve that leans towards the area's middle:
  void FlyOn(SceneObject& flier, std::function<void()> arrived);
  void DriftOn(SceneObject& flier, std::function<void()> arrived);  // straight
  Tween Hop(SceneObject& flier, double seconds) const;              // off the ground
  Tween FlyToMiddle(SceneObject& flier, double seconds);            // at once, and straight
  // At once, in a loop that leads more than halfway there and back again, unless something is in the way.
  void Swoop(SceneObject& flier, Vec2 at);
  bool IsUnderWay() const { return flight.Playing(); }  // or about to leave

 private:
  static Tween Fly(SceneObject& flier, const Airway& way, double seconds);
  using Draw = Airway(Vec2 from, Vec2 to, Vec2 middle);
  Airway NextWay(const SceneObject& flier, Draw* draw = nullptr) const;  // straight unless it is drawn
  static std::optional<Airway> FindWay(const Air& air, const Airway& wish);
  void Leave(Tween way, std::function<void()> arrived);

  double flySpeed = 40;  // a flight takes 100 / flySpeed seconds
  double flyDelay = 1;   // rest before it, give or take half a second

  Polygon flyArea;
  Tween flight;
};

}  // namespace quill

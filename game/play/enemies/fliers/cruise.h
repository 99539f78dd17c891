// How whatever hovers gets about: it rests a moment, then glides to another place of its fly area.
#pragma once

#include <functional>

#include "engine/data/polygon.h"
#include "engine/object/type.h"
#include "engine/tween/tween.h"

namespace quill {

class PolygonCollider;
class SceneObject;

class Cruise {
 public:
  static void Describe(Type<Cruise>& type);

  // Where it is now, it stays: the area may belong to the flier itself.
  void SetFlyArea(const PolygonCollider& area);
  Vec2 Middle() const { return BoxOf(flyArea).Center(); }
  // Whatever else moves it ends. In a curve that leans towards the area's middle:
  void FlyOn(SceneObject& flier, std::function<void()> arrived);
  void DriftOn(SceneObject& flier, std::function<void()> arrived);      // straight
  void FlyToMiddle(SceneObject& flier, std::function<void()> arrived);  // at once, and straight
  // At once, in a loop that leads more than halfway there and back again.
  void Swoop(SceneObject& flier, Vec2 at);
  bool IsUnderWay() const { return flight.Playing(); }  // or about to leave

 private:
  Vec2 NextPlace(Vec2 from) const;
  void Leave(Tween way, std::function<void()> arrived);

  double flySpeed = 40;  // a flight takes 100 / flySpeed seconds
  double flyDelay = 1;   // rest before it, give or take half a second

  Polygon flyArea;
  Tween flight;
};

}  // namespace quill

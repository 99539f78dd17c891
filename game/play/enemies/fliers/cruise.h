// Moves an enemy that hovers: it rests a moment, then glides to another place in its fly area. It always
// stays on screen and clear of terrain and walls, even if the area doesn't.
#pragma once

#include <functional>
#include <optional>

#include "engine/data/polygon.h"
#include "engine/object/type.h"
#include "engine/tween/tween.h"
#include "game/play/enemies/fliers/flight_space.h"

namespace quill {

class PolygonCollider;
class SceneObject;

class Cruise {
 public:
  static void Describe(Type<Cruise>& type);

  // The fly area stays where `area` is now, even if `area` is a child of the flier and moves with it.
  void SetFlyArea(const PolygonCollider& area);
  // Rests a moment, then flies to the next place in a curve that bends toward the middle of the area. Stops
  // all other tweens of the flier.
  void FlyToNextPlace(SceneObject& flier, std::function<void()> arrived);
  // Like `FlyToNextPlace`, but in a straight line.
  void FlyStraightToNextPlace(SceneObject& flier, std::function<void()> arrived);
  Tween Hop(SceneObject& flier, double seconds) const;    // lifts off the ground
  Tween FlyToMiddle(SceneObject& flier, double seconds);  // starts at once; flies straight if possible
  // Flies a loop without a rest: a little more than halfway to `at`, then back. Does nothing if the way is
  // blocked.
  void Swoop(SceneObject& flier, Vec2 at);
  bool HasDestination() const { return flight.Playing(); }  // also during the rest before a flight

 private:
  static Tween Fly(SceneObject& flier, const FlightPath& path, double seconds);
  using PathShape = FlightPath(Vec2 from, Vec2 to, Vec2 middle);
  // The path is straight if `shape` is null.
  FlightPath PathToNextPlace(const SceneObject& flier, PathShape* shape = nullptr) const;
  static std::optional<FlightPath> FindPath(const FlightSpace& air, const FlightPath& wish);
  void StartAfterRest(Tween tween, std::function<void()> arrived);

  double flySpeed = 40;  // a flight takes 100 / flySpeed seconds
  double flyDelay = 1;   // seconds of rest before a flight, plus or minus 0.5

  Polygon flyArea;
  Tween flight;
};

}  // namespace quill

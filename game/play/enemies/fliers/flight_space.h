// The space in which a flying enemy can move: on screen on every device, and clear of terrain and walls.
#pragma once

#include "engine/data/vec2.h"

namespace quill {

class SceneObject;

// A flight path: a Bezier curve with two handles.
struct FlightPath {
  Vec2 from, handle1, handle2, to;

  static FlightPath Straight(Vec2 from, Vec2 to);
  Vec2 PointAt(double share) const { return Bezier(from, handle1, handle2, to, share); }
};

class FlightSpace {
 public:
  explicit FlightSpace(const SceneObject& flier);  // measures the flier as it is now

  Vec2 ClampToView(Vec2 place) const;  // the nearest position where the whole flier is on screen
  bool HasRoom(Vec2 place) const;
  bool IsOpen(const FlightPath& path) const;

 private:
  Vec2 origin;
  Rect body;         // relative to `origin`
  double spare = 0;  // free space that the flier needs around its body while it is close to `origin`
};

}  // namespace quill

// The air that a flier has: what every screen shows of its stage, and neither earth nor walls in reach of its
// body.
#pragma once

#include "engine/data/vec2.h"

namespace quill {

class SceneObject;

// A way through it, drawn from end to end by two handles.
struct Airway {
  Vec2 from, handle1, handle2, to;

  static Airway Straight(Vec2 from, Vec2 to);
  Vec2 At(double share) const { return Bezier(from, handle1, handle2, to, share); }
};

class Air {
 public:
  explicit Air(const SceneObject& flier);  // as large as it is just now

  Vec2 IntoSight(Vec2 place) const;  // the nearest one where all of it can be seen
  bool HasRoom(Vec2 place) const;
  bool IsOpen(const Airway& way) const;

 private:
  Vec2 origin;
  Rect body;         // around it
  double spare = 0;  // room around that, here
};

}  // namespace quill

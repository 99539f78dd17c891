// Ground that never breaks: an outline of points with tangents, filled with rock and edged all round.
//
//   "Rock": { "art": "ground/season-1", "outline": [{ "at": [-68, -36] }, { "at": [68, -36] }, …] }
//
// A block is written shorter: "block": [left, bottom, right, top].
#pragma once

#include <string>
#include <vector>

#include "engine/data/vec2.h"
#include "engine/object/component.h"

namespace quill {

struct RockPoint {
  static void Describe(Type<RockPoint>& type);

  Vec2 at;
  Vec2 leftTangent;  // from the point towards the one before it; zero for a straight line
  Vec2 rightTangent;
};

class Rock : public Component {
 public:
  static void Describe(Type<Rock>& type);

  std::string art = "ground/season-1";
  std::vector<RockPoint> outline;  // counter-clockwise or clockwise
  Rect block;                      // instead of an outline
  double colliderOffset = 0;       // outwards from the outline
  double fillDensity = 48;         // picture points per unit; fewer make the rock's pattern larger
  int sortingOrder = 0;

  void Rebuild();  // after a change; picture and collider are right when this returns
};

}  // namespace quill

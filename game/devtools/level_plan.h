// A stage on squared paper, so that whoever writes levels sees what stands where without starting the game.
#pragma once

#include <string>
#include <vector>

#include "engine/data/polygon.h"

namespace quill {

class SceneObject;
struct Stage;

struct Square {
  int row, column;
  bool operator==(const Square&) const = default;
};

// The squares of one unit that a shape reaches into, row by row.
std::vector<Square> CoveredBy(const Polygon& convex);

// "#" is ground, "*" a star, "P" the postman; everything else has the first letter of its tag: Enemy, Wood,
// Stone, Metal, Barrel. Whatever is solid without one is a "+".
std::string PlanOf(const Stage& stage);

}  // namespace quill

// Destructible earth or concrete: rectangles with hollows, dressed with a season's art.
//
//   "Ground": { "art": "ground/season-1", "blocks": [[-68, -26, 68, -10], [6, -10, 10, -4.5]],
//               "holes": [[-2, -16, 2, -12]] }
//
// Rectangles are [left, bottom, right, top] in the object's own frame; keep them and the object's place on
// multiples of 0.1. The object's layer says what cuts it: 12 for earth, 3 for concrete.
#pragma once

#include <string>
#include <vector>

#include "engine/data/vec2.h"
#include "engine/object/component.h"

namespace quill {

class Ground : public Component {
 public:
  static void Describe(Type<Ground>& type);

  std::string art = "ground/season-1";
  bool concrete = false;
  std::vector<Rect> blocks;
  std::vector<Rect> holes;
  int sortingOrder = 0;
};

}  // namespace quill

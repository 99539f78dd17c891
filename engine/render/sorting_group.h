// Draws everything below its object as one unit: no other renderer can come in between.
#pragma once

#include "engine/data/color.h"
#include "engine/object/component.h"

namespace quill {

class SortingGroup final : public Component {
 public:
  using Draws = void;
  static void Describe(Type<SortingGroup>& type);

  int order = 0;
  Color shade;            // multiplies the colors of the whole group
  Color rim{1, 1, 1, 0};  // a thin outline of light around the group; invisible by default
};

}  // namespace quill

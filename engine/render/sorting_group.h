// Draws everything below its object as one thing: nothing else comes between.
#pragma once

#include "engine/data/color.h"
#include "engine/object/component.h"

namespace quill {

class SortingGroup final : public Component {
 public:
  using Draws = void;
  static void Describe(Type<SortingGroup>& type);

  int order = 0;
  Color shade;            // what the colours of all of it are multiplied by
  Color rim{1, 1, 1, 0};  // a thin line of light round the whole
};

}  // namespace quill

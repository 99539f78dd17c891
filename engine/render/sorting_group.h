// Draws everything below its object as one thing: nothing else comes between.
#pragma once

#include "engine/object/component.h"

namespace quill {

class SortingGroup final : public Component {
 public:
  using Draws = void;
  static void Describe(Type<SortingGroup>& type);

  int order = 0;
};

}  // namespace quill

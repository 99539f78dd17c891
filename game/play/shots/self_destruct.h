// Destroys its object after a while.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class SelfDestruct final : public Component {
 public:
  static void Describe(Type<SelfDestruct>& type);

  double selfdestruct_in = 4;  // seconds; 0: never

  void OnStart() override;
};

}  // namespace quill

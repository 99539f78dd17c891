// Shatters its object once stamps have taken too many of its pixels.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Damage final : public Component {
 public:
  static void Describe(Type<Damage>& type);

  float value = 0;  // more lost pixels than these are too many

  void OnFrame() override;
};

}  // namespace quill

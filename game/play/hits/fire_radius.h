// A place that burns for a while: enemies, barrels and wood that come into it catch fire.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class FireRadius final : public Component {
 public:
  void SpawnRadius(double size, double duration);
  void OnTrigger(const Trigger& trigger) override;
};

}  // namespace quill

// The boost skill: for a few seconds, nothing hurts or moves the postman, and his shots are stronger.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/ref_counted_flag.h"

namespace quill {

class BoostSkill final : public Component {
 public:
  void OnStart() override;

 private:
  void Disable() { Object().Destroy(); }

  std::vector<ScopedHold> holds;
};

}  // namespace quill

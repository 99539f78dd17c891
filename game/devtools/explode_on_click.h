// For debugging: a click breaks the object and pushes everything around it away.
#pragma once

#include "engine/object/component.h"

namespace quill {

class ExplodeOnClick final : public Component {
 public:
  void OnFrame() override;
};

}  // namespace quill

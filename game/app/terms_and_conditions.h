// Fades the game in: a plain image that covers the first screen and disappears.
#pragma once

#include "engine/object/component.h"

namespace quill {

class TermsAndConditions final : public Component {
 public:
  void OnStart() override;
};

}  // namespace quill

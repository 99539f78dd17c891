// A plain sheet over the first screen, which fades away: the game begins softly.
#pragma once

#include "engine/object/component.h"

namespace quill {

class TermsAndConditions final : public Component {
 public:
  void OnStart() override;
};

}  // namespace quill

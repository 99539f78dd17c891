// Tells the player once that earlier purchases have been restored.
#pragma once

#include "game/ui/panels/common_popups.h"

namespace quill {

class RestoredPopup final : public OkPopup {
 public:
  void OnStart() override;
};

}  // namespace quill

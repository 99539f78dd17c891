// Tells once that everything bought before is back.
#pragma once

#include "game/ui/panels/common_popups.h"

namespace quill {

class RestoredPopup final : public OkPopup {
 public:
  void OnStart() override;
};

}  // namespace quill

// Tells once that everything bought before is back.
#pragma once

#include "game/ui/panels/common_popups.h"

namespace quill {

class RestoredPopup final : public OkPopup {
 public:
  static void Describe(Type<RestoredPopup>& type) { type.Inherit<OkPopup>(); }
  void OnStart() override;
};

}  // namespace quill

// The old man whom the beets have locked up; he is freed when the last stage of level 3 is won.
#pragma once

#include "game/core/singleton.h"

namespace quill {

class ShopKeeper final : public Component, public FoundInScene<ShopKeeper> {
 public:
  void Free() {}
};

}  // namespace quill

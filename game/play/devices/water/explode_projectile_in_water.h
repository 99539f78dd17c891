// On a shot that goes off: the water sets it off, too.
#pragma once

#include "game/play/devices/water/water.h"

namespace quill {

class ExplodeProjectileInWater final : public Component, public IWaterObject {
 public:
  void SetWater(Water* water) override;
};

}  // namespace quill

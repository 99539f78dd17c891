// Makes an explosive shot explode when it enters the water.
#pragma once

#include "game/play/devices/water/water.h"

namespace quill {

class ExplodeProjectileInWater final : public Component, public IWaterObject {
 public:
  void SetWater(Water* water) override;
};

}  // namespace quill

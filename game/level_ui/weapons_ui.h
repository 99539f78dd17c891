// The bar with the three weapons.
#pragma once

#include "game/core/singleton.h"

namespace quill {

class WeaponsUI : public Component, public FoundInScene<WeaponsUI> {
 public:
  void DisableWeaponBtns() {}
};

}  // namespace quill

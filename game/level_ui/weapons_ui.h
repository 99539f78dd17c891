// The bar with the three weapons.
#pragma once

#include "game/core/singleton.h"

namespace quill {

struct Weapon;

class WeaponsUI : public Component, public FoundInScene<WeaponsUI> {
 public:
  // While any of these lasts, the buttons stay off.
  bool isPlayerMoving = false;
  bool playerVictory = false;

  void DisableWeaponBtns() {}
  void EnableWeaponBtns() {}
  void ResetWeapons() {}  // forgets the two
  void ShakeWeapon(const Weapon& /*weapon*/) {}
};

}  // namespace quill

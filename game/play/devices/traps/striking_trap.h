// Base of all spiked traps. They strike once when a button on their cables is pushed, and hurt each victim
// only once per strike.
#pragma once

#include <vector>

#include "game/play/devices/power/powered_device.h"

namespace quill {

class StrikingTrap : public ButtonDevice {
 public:
  static void Describe(Type<StrikingTrap>& type);

  int playerDamage = 60;
  double crushingTime = 0.2, recoveringTime = 0.4;  // seconds to strike, and to return

  void Hurt(const SceneObject& victim, Vec2 from);      // for enemies and the postman
  static void Crush(const SceneObject& thing);          // for structures and barrels
  static bool IsCharacter(const SceneObject& touched);  // true: use `Hurt`; false: use `Crush`

 protected:
  void ForgetVictims() { victims.clear(); }

 private:
  std::vector<const IDamageable*> victims;
};

}  // namespace quill

// What all spiked traps share: they strike once when a button on their cables is pushed, and nobody is hurt
// twice by one push.
#pragma once

#include <vector>

#include "game/play/devices/power/powered_device.h"

namespace quill {

class StrikingTrap : public ButtonDevice {
 public:
  static void Describe(Type<StrikingTrap>& type);

  int playerDamage = 60;
  double crushingTime = 0.2, recoveringTime = 0.4;  // seconds out and back

  void Hurt(const SceneObject& victim, Vec2 from);    // an enemy or the player
  static void Crush(const SceneObject& thing);        // a structure or a barrel
  static bool CanSuffer(const SceneObject& touched);  // else it is a thing

 protected:
  void ForgetVictims() { victims.clear(); }

 private:
  std::vector<const IDamageable*> victims;
};

}  // namespace quill

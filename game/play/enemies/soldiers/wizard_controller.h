// The wizard. Awake, he throws a ball of fire every few seconds; the first ones rarely hit. When he loses his
// footing, he loses his staff.
#pragma once

#include "game/play/enemies/launch_force.h"
#include "game/play/enemies/troop.h"

namespace quill {

class WizardController final : public Troop {
 public:
  static void Describe(Type<WizardController>& type);

  void ForceAlert() override { WakeUp(); }
  void LooseFooting() override;
  void Jump() override;

 protected:
  void Attack() override;
  void DropWeapons() override;

 private:
  Routine Cast();
  void Shoot();  // called by the clip

  LaunchForce launch;
  double minShootDelay = 2.5, maxShootDelay = 3.5;
};

}  // namespace quill

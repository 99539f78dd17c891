// The wizard with his staff, and the demon who carries his gun. Awake, he lobs something hot every few seconds;
// the first ones rarely hit. When he loses his footing, he loses his weapon.
#pragma once

#include <string>

#include "game/play/enemies/launch_force.h"
#include "game/play/enemies/troop.h"

namespace quill {

class WizardController final : public Troop {
 public:
  static void Describe(Type<WizardController>& type);

  void LooseFooting() override;
  void Jump() override;

 protected:
  void Attack() override;
  void DropWeapons() override;

 private:
  Routine Cast();
  void Shoot();  // called by the clip

  std::string weapon = "staff";  // the part of his figure
  LaunchForce launch;
  double minShootDelay = 2.5, maxShootDelay = 3.5;
};

}  // namespace quill

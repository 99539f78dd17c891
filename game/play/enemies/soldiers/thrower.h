// Who lobs something at the player every few seconds: wizards fire, drunk pirates bottles. When he loses his
// footing, he loses his weapon, too.
#pragma once

#include "game/play/enemies/launch_force.h"
#include "game/play/enemies/soldier.h"

namespace quill {

class Thrower : public Soldier {
 public:
  static void Describe(Type<Thrower>& type);

  LaunchForce launch;

  void LooseFooting() override;
  void Jump() override;

 protected:
  Routine Attack() override;
  virtual void Swing() = 0;  // its clip lets go
  void Throw(const SoundName& sound);
  void DropWeapons() override;

 private:
  Ref<SceneObject> weapon;  // a part of his figure
  double minShootDelay = 2.5, maxShootDelay = 3.5;
};

}  // namespace quill

// Base class of soldiers that lob something at the postman every few seconds: wizards throw fire, drunk
// pirates bottles. A thrower that loses its footing also drops its weapon.
#pragma once

#include "game/play/enemies/lob_aim.h"
#include "game/play/enemies/soldier.h"

namespace quill {

class Thrower : public Soldier {
 public:
  static void Describe(Type<Thrower>& type);

  LobAim launch;

  void LooseFooting() override;
  void Jump() override;

 protected:
  Routine Attack() override;
  virtual void Swing() = 0;  // starts the clip that throws
  void Throw(const SoundName& sound);
  void DropWeapons() override;

 private:
  Ref<SceneObject> weapon;  // a part of its figure
  double minShootDelay = 2.5, maxShootDelay = 3.5;
};

}  // namespace quill

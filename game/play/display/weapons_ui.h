// The bar with the three weapons.
#pragma once

#include <vector>

#include "engine/object/one.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"

namespace quill {

class PlayerController;
class WeaponSlot;
struct Weapon;

class WeaponsUI final : public Component, public One<WeaponsUI> {
 public:
  static void Describe(Type<WeaponsUI>& type);

  void OnStart() override;
  void OnFrame() override;

 private:
  void Init();
  void ApplyWeapon(Weapon* weapon, int index);  // a weapon equipped while the level runs; 1 to 3
  void SelectWeapon(int index);
  void ShakeWeapon(Weapon* weapon);
  void ShowAmmo();
  void TakeBought(Weapon* weapon);
  void TakeSpares();
  int AmmoOf(int index) const;
  int SparesOf(int index) const;

  std::vector<Ref<WeaponSlot>> slots;           // by the places of the equipment; empty ones are hidden
  std::vector<Ref<SceneObject>> tutorialHands;  // at the slots, for the hint that weapons can be changed

  bool hasArrived = false;  // while he comes running, he may already choose
  double resting = 0;       // until then no weapon can be changed again; game time
};

}  // namespace quill

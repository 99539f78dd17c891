// The bar with the player's three weapons.
#pragma once

#include <vector>

#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"

namespace quill {

class PlayerController;
class WeaponSlot;
struct Weapon;

class WeaponsUI final : public Component, public Singleton<WeaponsUI> {
 public:
  static void Describe(Type<WeaponsUI>& type);

  void OnStart() override;
  void OnFrame() override;

 private:
  void Init();
  // Gives the postman a weapon that was equipped during the level, and shows it in its slot. `index` is the
  // slot's number, from 1 to 3.
  void ApplyWeapon(Weapon* weapon, int index);
  void SelectWeapon(int index);
  void ShakeWeapon(Weapon* weapon);
  void ShowAmmo();
  void SelectRefilledWeapon(Weapon* weapon);
  void AddBoughtSpareShots();
  int AmmoInSlot(int index) const;
  int SpareShotsInSlot(int index) const;

  std::vector<Ref<WeaponSlot>> slots;           // one per equipment slot; hidden while empty
  std::vector<Ref<SceneObject>> tutorialHands;  // one per slot; show once how to switch weapons
  int taughtSlot = -1;                          // index of the slot at which a hand points, or -1
  bool hasPostmanArrived = false;               // weapons can be switched before, too
  double switchableFrom = 0;                    // game time from which weapons can be switched again
};

}  // namespace quill

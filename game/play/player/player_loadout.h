// The postman's three weapons and their ammunition. Each weapon hangs on a holder object; only the active
// slot's holder is active.
#pragma once

#include <algorithm>
#include <array>
#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Animator;
class PlayerController;
class PlayerWeapon;
struct Weapon;

// State that a revived postman takes over from the dead one.
struct Loadout {
  static constexpr int slots = 3;

  std::array<Weapon*, slots> Weapons{};
  std::array<int, slots> Ammo{};
  std::array<int, slots> Spares{};  // part of `Ammo`: saved spare shots, which are fired last
  int activeWeaponIndex = 0;
  Weapon* ActiveWeapon() const { return Weapons[activeWeaponIndex]; }
  bool Has(const Weapon& weapon) const { return std::ranges::find(Weapons, &weapon) != Weapons.end(); }
  bool hasScope = false;  // true: all weapons show their scope
};

class PlayerLoadout final : public Component, public Loadout {
 public:
  static void Describe(Type<PlayerLoadout>& type);

  void Arm();                                            // call at the start of a level
  void SetWeapons(const std::vector<Weapon*>& weapons);  // with full ammunition; null entries are skipped
  void SetWeapon(int slot, Weapon* weapon);
  void TakeOverLoadout(const Loadout& kept);
  // Applies changed equipment during a level. `newWeapon` gets full ammunition.
  void ApplyNewWeapon(const std::vector<Weapon*>& weapons, bool isCurrentWeaponReplaced, Weapon* newWeapon);
  void ChangeWeapon(Weapon* weapon);  // switches to a weapon that the postman carries, with an animation
  void Present(Weapon* weapon);       // shop only: shows the weapon that the player is looking at
  bool IsSwitchingWeapon() const { return swapState != SwapWeaponState::none; }
  PlayerWeapon* HeldWeapon() const;
  void DetachWeapon();  // lets the active weapon fall
  void ShowScope(bool on);

  void LoadSpares();  // adds spare shots that the player has received since the last call
  void AddAmmo(const Weapon* weapon, int ammo);
  void SpendShot();
  bool IsWeaponAmmoZero(const Weapon* weapon) const;
  bool HasAmmo() const;      // in the active weapon
  bool IsOutOfAmmo() const;  // true when all weapons are empty

  void OnCreate() override;

 private:
  // The clip that plays during a switch: `bazooka1` swings the weapon over the postman's back, `bazooka2`
  // tosses it.
  enum class SwapWeaponState { none, bazooka1, bazooka2 };

  int ActiveSlot() const;  // -1: none
  void HoldWeaponOfSlot(int slot);
  void RemoveWeapon(int slot);
  void UpdateHasAmmo() const;  // updates `hasAmmo` of the weapons

  // --- Called by animation clips
  void SwitchWeapons();
  void EnableShoot();
  void ReviveResetWepaonPosition();

  std::vector<Ref<SceneObject>> weaponHolders;
  std::array<Ref<PlayerWeapon>, slots> playerWeapons;
  Ref<PlayerController> player;
  Ref<Animator> anim;
  SwapWeaponState swapState = SwapWeaponState::none;
};

}  // namespace quill

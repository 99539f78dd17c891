// The postman's three weapons and their ammunition. The active slot's holder is the only active one.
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

// What a new figure takes over from the dead one.
struct Loadout {
  static constexpr int slots = 3;

  std::array<Weapon*, slots> Weapons{};
  std::array<int, slots> Ammo{};
  std::array<int, slots> Spares{};  // so many of them were presents, which are fired last
  int activeWeaponIndex = 0;
  Weapon* ActiveWeapon() const { return Weapons[activeWeaponIndex]; }
  bool Has(const Weapon& weapon) const { return std::ranges::find(Weapons, &weapon) != Weapons.end(); }
  bool hasScope = false;  // on every weapon
};

class PlayerLoadout final : public Component, public Loadout {
 public:
  static void Describe(Type<PlayerLoadout>& type);

  void Arm();                                            // for the level that begins
  void SetWeapons(const std::vector<Weapon*>& weapons);  // with full ammunition; empty entries are left out
  void SetWeapon(int slot, Weapon* weapon);
  void TakeOver(const Loadout& kept);
  // While a level runs. A newly equipped weapon comes with full ammunition.
  void ApplyNewWeapon(const std::vector<Weapon*>& weapons, bool isCurrentWeaponReplaced, Weapon* newWeapon);
  void ChangeWeapon(Weapon* weapon);  // takes it from behind his back
  void Present(Weapon* weapon);       // in the shop: whatever the player looks at
  bool IsChanging() const { return swapState != SwapWeaponState::none; }
  PlayerWeapon* HeldWeapon() const;
  void DetachWeapon();  // it falls from his hands
  void ShowScope(bool on);

  void LoadSpares();  // those that he has been given since
  void AddAmmo(const Weapon* weapon, int ammo);
  void SpendShot();
  bool IsWeaponAmmoZero(const Weapon* weapon) const;
  bool HasAmmo() const;            // in the weapon that he holds
  bool HasShotEverything() const;  // of all weapons

  void OnCreate() override;

 private:
  enum class SwapWeaponState { none, bazooka1, bazooka2 };  // two of each pair of weapon kinds

  int ActiveSlot() const;  // -1: none
  void ShowSlot(int slot);
  void RemoveWeapon(int slot);
  void TellAmmo() const;  // the weapons themselves

  // --- Called by the clips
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

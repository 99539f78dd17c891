// The postman beside the level's window, dressed and armed as he will go. Tapping one of his weapons makes
// him take it into his hands.
#pragma once

#include <array>
#include <vector>

#include "engine/object/one.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"

namespace quill {

class Animator;
struct Weapon;

class LevelInfoWeaponSlot final : public Component {
 public:
  static void Describe(Type<LevelInfoWeaponSlot>& type);

  void Setup(Weapon* newWeapon, int shots);  // nothing hides the slot
  void SetSelected(bool selected);
  Weapon* GetWeapon() const { return weapon; }

 private:
  Ref<Image> projectileImage;
  Ref<Image> ammoBar, ammoFill;  // of as many shots as the weapon has
  Ref<Label> spareShots;
  const Sprite* selectedSprite = nullptr;

  Weapon* weapon = nullptr;
};

class LevelInfoPlayerUI final : public Component, public One<LevelInfoPlayerUI> {
 public:
  static void Describe(Type<LevelInfoPlayerUI>& type);

  void OnCreate() override;
  void OnEnable() override;

 private:
  void SetWeapon(int slot, Weapon* weapon);
  void ChangeWeapon(Weapon* weapon);
  void SwitchWeapons();  // called by the clip while the old one is behind his back
  void EnableShoot() {}
  void PackSlots();
  void ShowSkills() const;

  std::vector<Ref<SceneObject>> weaponHolders;
  std::vector<Ref<LevelInfoWeaponSlot>> weaponSlots;
  std::vector<Ref<SceneObject>> skillSlots;
  Ref<SceneObject> pet;

  Ref<Animator> anim;
  std::array<Weapon*, 3> Weapons{};  // by holder
  Weapon* activeWeapon = nullptr;
};

}  // namespace quill

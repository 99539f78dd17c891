// The postman beside the level window, with the equipment he will have in the level. Tapping one of his
// weapons makes him hold it.
#pragma once

#include <array>
#include <vector>

#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"

namespace quill {

class Animator;
struct Weapon;

class LevelInfoWeaponSlot final : public Component {
 public:
  static void Describe(Type<LevelInfoWeaponSlot>& type);

  void Setup(Weapon* newWeapon, int shots);  // null hides the slot
  void SetSelected(bool selected);
  Weapon* GetWeapon() const { return weapon; }

 private:
  Ref<Image> projectileImage;
  Ref<Image> ammoBar, ammoFill;  // the gauge, sized by the weapon's number of shots
  Ref<Label> spareShots;
  const Sprite* selectedSprite = nullptr;

  Weapon* weapon = nullptr;
};

class LevelInfoPlayerUI final : public Component, public Singleton<LevelInfoPlayerUI> {
 public:
  static void Describe(Type<LevelInfoPlayerUI>& type);

  void OnCreate() override;
  void OnEnable() override;

 private:
  void SetWeapon(int slot, Weapon* weapon);
  void ChangeWeapon(Weapon* weapon);
  void SwitchWeapons();  // called by the animation clip while the old weapon is out of sight
  void EnableShoot() {}  // the clips call it, but only a level needs it
  void CloseSlotGaps();
  void ShowSkills() const;

  std::vector<Ref<SceneObject>> weaponHolders;
  std::vector<Ref<LevelInfoWeaponSlot>> weaponSlots;
  std::vector<Ref<SceneObject>> skillSlots;
  Ref<SceneObject> pet;

  Ref<Animator> anim;
  std::array<Weapon*, 3> Weapons{};  // indexed like weaponHolders
  Weapon* activeWeapon = nullptr;
};

}  // namespace quill

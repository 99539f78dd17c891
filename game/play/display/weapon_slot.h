// A button of the weapon bar: the weapon's projectile and the shots left.
#pragma once

#include "engine/object/event.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"

namespace quill {

class CanvasGroup;
struct Weapon;

// A gauge with room for so many shots, as far as there are drawings of them.
void ShowGauge(Image& holder, Image& fill, int shots);
// The sign beside it: what he was given beyond that.
void ShowSpares(Label& sign, int spares);

class WeaponSlot final : public Component {
 public:
  static void Describe(Type<WeaponSlot>& type);

  quill::Weapon* weapon = nullptr;
  Event<> clicked;

  void Setup(quill::Weapon& wpn, int ammo, int spares, bool isSelected);  // the spares are part of the ammo
  void SetAmmo(int ammo, int spares);                                     // the gauge follows
  int EquipedAmmo() const { return equipedAmmo; }
  void Select(bool on);
  bool IsSelected() const { return isSelected; }
  void SetInteractable(bool on) { button->SetInteractable(on); }
  void ShakeWeapon();

  void OnCreate() override;

 private:
  int Loaded() const;
  void ShowBackground();
  void ResetAnimation() { isPlaying = false; }

  Ref<Button> button;
  Ref<Image> backgroundImage, projectileImage, ammoHolder, ammoFill;
  Ref<CanvasGroup> gauge, moreShots;  // in the same place
  Ref<Label> spareShots;

  int equipedAmmo = 0;
  int spares = 0;  // of them
  int maxAmmo = 0;
  bool isSelected = false;
  bool isPlaying = false;  // a shake
};

}  // namespace quill

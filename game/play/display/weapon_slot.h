// A button of the weapon bar, with the weapon's projectile and the remaining shots.
#pragma once

#include "engine/object/event.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"

namespace quill {

class CanvasGroup;
struct Weapon;

// Shows a gauge for this number of shots. There are sprites for two to seven; other numbers use the nearest.
void ShowGauge(Image& holder, Image& fill, int shots);
// Shows the number of spare shots, or hides the label if there are none.
void ShowSpareShots(Label& sign, int spares);

class WeaponSlot final : public Component {
 public:
  static void Describe(Type<WeaponSlot>& type);

  quill::Weapon* weapon = nullptr;
  Event<> clicked;

  void Setup(quill::Weapon& wpn, int ammo, int spares, bool isSelected);  // `ammo` includes the spare shots
  void SetAmmo(int ammo, int spares);                                     // animates the gauge
  int AmmoLeft() const { return equipedAmmo; }
  void Select(bool on);
  bool IsSelected() const { return isSelected; }
  void SetInteractable(bool on) { button->SetInteractable(on); }
  void ShakeWeapon();

  void OnCreate() override;

 private:
  int Loaded() const;
  void UpdateBackground();
  void ResetAnimation() { isPlaying = false; }

  Ref<Button> button;
  Ref<Image> backgroundImage, projectileImage, ammoHolder, ammoFill;
  Ref<CanvasGroup> gauge, moreShots;  // only one of them is visible
  Ref<Label> spareShots;

  int equipedAmmo = 0;
  int spares = 0;  // included in `equipedAmmo`
  int maxAmmo = 0;
  bool isSelected = false;
  bool isPlaying = false;  // the shake is running
};

}  // namespace quill

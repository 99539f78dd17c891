#include "game/play/display/weapon_slot.h"

#include <algorithm>
#include <array>

#include "engine/object/fields.h"
#include "engine/render/sprite.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/profile/catalogue/game_item.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(WeaponSlot);

namespace {

constexpr int smallestGauge = 2, largestGauge = 7;
constexpr double gaugeTime = 0.3, shakeTime = 0.42;
constexpr double selectedScale = 1.1;
constexpr double longShotsTurn = 32;  // degrees by which long projectiles are tilted upwards

// How far the gauge is filled, from 0 to 1. The rows are for gauges of two to seven shots. The columns are
// for one, two and more shots left.
constexpr std::array<std::array<double, 6>, 6> gaugeFills{{
    {0.752},
    {0.704, 0.801},
    {0.657, 0.753, 0.847},
    {0.623, 0.708, 0.793, 0.878},
    {0.612, 0.68, 0.752, 0.823, 0.893},
    {0.596, 0.658, 0.721, 0.786, 0.845, 0.903},
}};

double GaugeFill(int ammo, int maxAmmo) {
  if (ammo <= 0) return 0;
  if (ammo >= maxAmmo || maxAmmo < smallestGauge || maxAmmo > largestGauge) return 1;
  return gaugeFills[maxAmmo - smallestGauge][ammo - 1];
}

}  // namespace

void ShowGauge(Image& holder, Image& fill, int shots) {
  const std::string size = std::to_string(std::clamp(shots, smallestGauge, largestGauge));
  holder.sprite = Sprites::Find("ui/hud/shots-" + size);
  fill.sprite = Sprites::Find("ui/hud/shots-fill-" + size);
}

void ShowSpareShots(Label& sign, int spares) {
  sign.Object().SetActive(spares > 0);
  sign.SetText(fmt::format("+{}", spares));
}

void WeaponSlot::Describe(Type<WeaponSlot>& type) {
  type.AddFields<&WeaponSlot::projectileImage, &WeaponSlot::ammoHolder, &WeaponSlot::ammoFill,
                 &WeaponSlot::gauge, &WeaponSlot::moreShots, &WeaponSlot::spareShots>();
}

void WeaponSlot::OnCreate() {
  button = Get<Button>();
  backgroundImage = Get<Image>();
  button->clicked.Add(this, [this] { clicked.Raise(); });
}

// Spare shots are used last: they refill the gauge once it is empty.
int WeaponSlot::Loaded() const {
  return equipedAmmo > spares ? equipedAmmo - spares : std::min(equipedAmmo, maxAmmo);
}

void WeaponSlot::Setup(quill::Weapon& wpn, int ammo, int spareAmmo, bool selected) {
  weapon = &wpn;
  equipedAmmo = ammo;
  spares = spareAmmo;
  maxAmmo = ammo - spareAmmo;
  projectileImage->sprite = Sprites::Find(wpn.projectileImageRef);
  const Vec2 drawn = projectileImage->DrawnSize();
  projectileImage->Object().SetLocalAngle(drawn.x > 1.3 * drawn.y ? longShotsTurn : 0);
  projectileImage->Object().SetLocalScale({wpn.projectileIconScale, wpn.projectileIconScale});
  ShowGauge(*ammoHolder, *ammoFill, maxAmmo);
  ammoFill->fill = GaugeFill(Loaded(), maxAmmo);
  ShowSpareShots(*spareShots, equipedAmmo - Loaded());
  Select(selected);
}

void WeaponSlot::SetAmmo(int ammo, int spareAmmo) {
  if (ammo == equipedAmmo) return;
  if (ammo < equipedAmmo) {
    SceneObject& shot = projectileImage->Object();
    Tween::KillAll(shot);
    Tween::Punch(shot, {0.3, 0.3}, 0.35, 6);
  }
  equipedAmmo = ammo;
  spares = spareAmmo;
  ShowSpareShots(*spareShots, equipedAmmo - Loaded());
  Tween::To(
      this, GaugeFill(Loaded(), maxAmmo), gaugeTime, [this] { return ammoFill->fill; },
      [this](double fill) { ammoFill->fill = fill; });
  UpdateBackground();
}

void WeaponSlot::Select(bool on) {
  isSelected = on;
  UpdateBackground();
  const double scale = on ? selectedScale : 1;
  Tween::Scale(Object(), {scale, scale}, 0.15).With(Ease::OutBack);
}

// An empty slot shows that a tap offers more shots.
void WeaponSlot::UpdateBackground() {
  const bool isEmpty = equipedAmmo == 0;
  backgroundImage->sprite = Sprites::Find(isEmpty      ? "ui/hud/slot-spent"
                                          : isSelected ? "ui/hud/slot-on"
                                                       : "ui/hud/slot");
  Tween::Fade(*gauge, isEmpty ? 0 : 1, gaugeTime);
  Tween::Fade(*moreShots, isEmpty ? 1 : 0, gaugeTime);
}

// Called when the player tries to shoot without ammunition.
void WeaponSlot::ShakeWeapon() {
  if (std::exchange(isPlaying, true)) return;
  SoundManager::PlayOnce("Out_Of_Ammo"_sound);
  SceneObject& shaken = button->Object();
  Tween::ShakePosition(shaken, 0.4, {.strength = {15, 15}});
  Tween::ShakeAngle(shaken, 0.2, {.strength = {15, 15}});
  Tween::Scale(shaken, {0.8, 0.8}, 0.1).BackAndForth(2);
  Invoke(&WeaponSlot::ResetAnimation, shakeTime);
}

}  // namespace quill

#include "game/play/weapons/loaded_shot.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/play/weapons/player_weapon.h"

namespace quill {

COMPONENT(LoadedShot);

namespace {

constexpr double reloadTime = 1, nextDelay = 0.15, popTime = 0.2;  // seconds

}  // namespace

void LoadedShot::Describe(Type<LoadedShot>& type) { type.AddFields<&LoadedShot::shot, &LoadedShot::part>(); }

void LoadedShot::OnCreate() {
  fullScale = Object().LocalScale();
  weapon = GetInParents<PlayerWeapon>();
  if (weapon) weapon->fired.Add(this, &LoadedShot::Leave);
}

// After a revival, the weapon may be empty from the start.
void LoadedShot::OnStart() {
  if (weapon && !weapon->hasAmmo) Leave(shot);
}

void LoadedShot::Leave(int number) {
  if (number != shot || (part && weapon->hasAmmo)) return;
  isHidden = true;
  if (part) return part->SetActive(false);
  readyAt = Time::Now() + reloadTime;
  Tween::KillAll(Object());  // the animation that shows a new shot may still be running
  Object().SetLocalScale({});
}

void LoadedShot::OnFrame() {
  if (!isHidden || !weapon) return;
  if (!weapon->hasAmmo) {
    readyAt = std::max(readyAt, Time::Now() + nextDelay * shot);  // staggers the shots of a volley
    return;
  }
  if (Time::Now() < readyAt) return;
  isHidden = false;
  if (part) return part->SetActive(true);
  Tween::Scale(Object(), fullScale, popTime).With(Ease::OutBack);
}

}  // namespace quill

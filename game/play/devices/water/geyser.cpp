#include "game/play/devices/water/geyser.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/tween/tween.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(Geyser);

namespace {

constexpr double shortestTime = 2;
// Size of the water column, in units. The column begins `mouth` units above the geyser's position.
constexpr double mouth = 1.4, lowest = 2.8, highest = 12.6, width = 3.2;

}  // namespace

void Geyser::Describe(Type<Geyser>& type) {
  type.InheritFrom<FanController>();
  type.AddFields<&Geyser::_enableWaterWhenActive, &Geyser::_randomize, &Geyser::_reactivateAfter,
                 &Geyser::_targetHeight>();
  type.AddChildReferences<&Geyser::_steam, &Geyser::_deactivatedSteam>();
}

void Geyser::Init() {
  FanController::Init();
  if (_enableWaterWhenActive) return Boil();
  Blow(false);  // otherwise `DisableWater` plays the sound of a geyser that stops
  DisableWater();
}

double Geyser::RandomInterval() const {
  return Random::Range(shortestTime, std::max(shortestTime, _reactivateAfter));
}

void Geyser::EnableWater(double targetNormalizedHeight) {
  _targetHeight = targetNormalizedHeight;
  _isDeactivated = false;
  Switch(true);
  CancelInvokes();
  if (_randomize) Invoke(&Geyser::DisableWater, RandomInterval());
}

void Geyser::DisableWater() {
  if (area->Enabled()) {
    SoundManager::PlayOnceAt(Object().Position(), "VolcanoCooldown"_sound);
    WakeHoveringBodies();
  }
  Switch(false);
  CancelInvokes();
  if (_isDeactivated && _enableWaterWhenActive)
    Invoke(&Geyser::Boil, _reactivateAfter);
  else if (_randomize)
    Invoke(&Geyser::Boil, RandomInterval());
}

void Geyser::Switch(bool on) {
  constexpr double riseTime = 0.5;
  Blow(on);
  fanAnim->SetBool("waterSwitch", on);
  _steam->SetActive(!on && !_isDeactivated);
  _deactivatedSteam->SetActive(!on && _isDeactivated);
  const double from = on ? 0 : height, to = on ? std::clamp(_targetHeight, 0.0, 1.0) : 0;
  Tween::Steps(this, riseTime, [=, this](double share) { SetHeight(Lerp(from, to, share)); });
}

void Geyser::SetHeight(double newHeight) {
  height = newHeight;
  const double size = Lerp(lowest, highest, height);
  auto& column = *Get<BoxCollider>();
  column.SetSize({width, size});
  column.SetOffset({0, mouth + size / 2});
  fanAnim->SetFloat("Blend", height);
}

HitResult Geyser::Damage(const DamageArgs& hit) {
  if (!hit.BreaksDevices() || _isDeactivated) return HitResult::Stopped;
  _isDeactivated = true;
  DisableWater();
  return HitResult::Stopped;
}

}  // namespace quill

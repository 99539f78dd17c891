#include "game/play/devices/power/device_button.h"

#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "game/base/tags.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(DeviceButton);

namespace {

constexpr double pushTime = 0.5, releaseTime = 1;
constexpr double hardImpact = 6;  // units per second

// Wood only counts as a whole piece: splinters, which have no parent, are too light.
bool IsHeavy(const SceneObject& object) {
  return object.tag.IsOneOf({Tags::Rocket, Tags::cannonBall, Tags::Metal, Tags::ChainLink, Tags::Stone}) ||
         (object.tag == Tags::Wood && object.Parent());
}

}  // namespace

void DeviceButton::Describe(Type<DeviceButton>& type) { type.AddChildReferences<&DeviceButton::buttonTr>(); }

void DeviceButton::Push() {
  if (!std::exchange(canBeActivated, false)) return;
  activated.Raise();
  SoundManager::PlayOnceAt(Object().Position(), "PowerButtonSound"_sound);
  const Vec2 up = buttonTr->Position(), down = up - buttonTr->Up();
  Sequence(this)
      .Append(Tween::Move(*buttonTr, down, pushTime))
      .Append(Tween::Move(*buttonTr, up, releaseTime))
      .Call([this] { canBeActivated = true; });
}

HitResult DeviceButton::Damage(const DamageArgs& hit) {
  if (hit.BossDamage <= 0 && !hit.BreaksDevices())
    return HitResult::Ignored;  // `OnContact` decides by the speed
  Push();
  return HitResult::Stopped;
}

void DeviceButton::OnContact(const Contact& contact) {
  if (contact.speed > hardImpact && contact.other && IsHeavy(*contact.other)) Push();
}

}  // namespace quill

#include "game/play/devices/traps/spiked_trap.h"

#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "game/play/effects/tumble.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(SpikedTrap);

void SpikedTrap::Describe(Type<SpikedTrap>& type) {
  type.InheritFrom<StrikingTrap>();
  type.AddFields<&SpikedTrap::pushDistance>();
  type.AddChildReferences<&SpikedTrap::trapTr, &SpikedTrap::log, &SpikedTrap::protectionCollider>();
}

void SpikedTrap::ActivateDevice() {
  if (!HasPower() || std::exchange(isCurrentlyActive, true)) return;
  ForgetVictims();
  SoundManager::PlayOnceAt(Object().Position(), "SpikedTrap"_sound);
  const auto stretch = [this](double length) { StretchTo(length); };
  Sequence(this)
      .Append(Tween::Value(this, 0, pushDistance, crushingTime, stretch).With(Ease::Linear))
      .Append(Tween::Value(this, pushDistance, 0, recoveringTime, stretch).With(Ease::Linear))
      .Call([this] { isCurrentlyActive = false; });
}

void SpikedTrap::StretchTo(double length) {
  constexpr Vec2 guard{5.4, 1.6};  // the collider's size at rest
  trapTr->SetLocalPosition({0, length});
  log->size.y = -length / 2;
  protectionCollider->SetSize({guard.x, guard.y + length});
  protectionCollider->SetOffset({0, -(guard.y + length) / 2});
}

void SpikedTrap::OnPhysicsStep() {
  if (IsInited && !isCurrentlyActive && footing.DetectLoss(Object())) Tumble::BlowAway(Object());
}

void SpikedTrap::OnContact(const Contact& contact) {
  if (!isCurrentlyActive || !contact.other) return;
  if (IsCharacter(*contact.other))
    Hurt(*contact.other, Object().Position());
  else
    Crush(*contact.other);
}

}  // namespace quill

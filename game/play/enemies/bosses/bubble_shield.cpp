#include "game/play/enemies/bosses/bubble_shield.h"

#include "engine/anim/animator.h"
#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(BubbleShield);

void BubbleShield::Describe(Type<BubbleShield>& type) {
  type.AddClipMethods<&BubbleShield::EnableColliders>();
}

void BubbleShield::Activate() {
  if (!std::exchange(isActive, true)) GetInChildren<Animator>()->SetTrigger("Cast");
}

void BubbleShield::EnableColliders() { Get<CircleCollider>()->SetEnabled(isActive); }

void BubbleShield::Deactivate() {
  constexpr double afterglow = 0.2;
  if (!std::exchange(isActive, false)) return;
  protectsUntil = Time::Now() + afterglow;
  SoundManager::PlayOnceAt(Object().Position(), "WaterBalloonPop"_sound);
  Get<CircleCollider>()->SetEnabled(false);
  GetInChildren<Animator>()->SetTrigger("Death");
  Deactivated.Raise();
}

bool BubbleShield::IsProtecting() const { return isActive || Time::Now() < protectsUntil; }

HitResult BubbleShield::Damage(const DamageArgs&) {
  Deactivate();
  return HitResult::Stopped;
}

}  // namespace quill

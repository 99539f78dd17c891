#include "game/play/devices/water/jellyfish.h"

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(Jellyfish);

void Jellyfish::Describe(Type<Jellyfish>& type) {
  type.AddFields<&Jellyfish::_hitParticlesPrefab, &Jellyfish::_deathParticles, &Jellyfish::healthPoints>();
}

HitResult Jellyfish::Damage(const DamageArgs& hit) {
  if (hit.BossDamage <= 0 || healthPoints <= 0) return HitResult::Ignored;
  const bool isBall = hit.Type == KillerType::CannonBall;  // balls only bounce off
  if (!isBall) healthPoints -= hit.Reach > 0 ? 1 : hit.BossDamage;
  Wobble(Get<Collider>()->ClosestPoint(hit.Origin()));
  if (healthPoints <= 0) Die();
  return HitResult::Stopped;  // the jellyfish's elastic collider throws balls back
}

void Jellyfish::OnContact(const Contact& contact) {
  constexpr double pause = 0.5;  // seconds between wobbles while an object rests against the jelly
  if (contact.points.empty() || Time::Now() < ignoresContactsUntil) return;
  ignoresContactsUntil = Time::Now() + pause;
  Wobble(contact.points[0]);
}

void Jellyfish::Wobble(Vec2 touched) {
  Get<Animator>()->SetTrigger("Hit");
  const double upwards = (touched - Object().Position()).Angle() - 90;
  Assets::Instantiate(_hitParticlesPrefab, {.position = touched, .angle = upwards});
}

void Jellyfish::Die() {
  healthPoints = 0;
  if (!Object().ActiveSelf()) return;
  Object().SetActive(false);
  Object().Destroy();
  Assets::Instantiate(_deathParticles, {.position = Object().Position()});
  SoundManager::PlayOnceAt(Object().Position(), "JellyfishDie"_sound);
}

}  // namespace quill

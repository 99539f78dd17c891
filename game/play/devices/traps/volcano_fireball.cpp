#include "game/play/devices/traps/volcano_fireball.h"

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/render/particle_system.h"
#include "engine/time/clock.h"
#include "game/play/hits/enemy_shot.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(VolcanoFireball);

void VolcanoFireball::Describe(Type<VolcanoFireball>& type) {
  type.AddFields<&VolcanoFireball::shootFrequency, &VolcanoFireball::shootForce,
                 &VolcanoFireball::shootCooldown, &VolcanoFireball::fireball, &VolcanoFireball::isActive>();
  type.AddChildReferences<&VolcanoFireball::shootPosition, &VolcanoFireball::shootParticle,
                          &VolcanoFireball::idleParticle, &VolcanoFireball::inactiveParticle>();
  type.AddClipMethods<&VolcanoFireball::Shoot, &VolcanoFireball::CheckActive>();
}

void VolcanoFireball::OnStart() {
  if (isActive) idleParticle->Play();
}

void VolcanoFireball::OnFrame() {
  waited += Time::Delta();
  if (waited <= shootFrequency) return;
  waited = 0;
  isActive ? Erupt() : Wake();
}

void VolcanoFireball::Wake() {
  isActive = true;
  idleParticle->Play();
  inactiveParticle->Stop();
}

void VolcanoFireball::Erupt() {
  Get<Animator>()->SetTrigger("shoot");
  shootParticle->Play();
}

void VolcanoFireball::Shoot() {
  constexpr int damage = 12;  // to the postman
  if (!isActive) return CheckActive();
  const Vec2 up = Object().World().Direction({0, 1}).Normalized();
  SceneObject* shot = EnemyShot::Shoot(fireball, shootPosition->Position(), up * shootForce, damage, *this);
  if (shot) shot->Get<EnemyShot>()->owner = nullptr;  // pets don't strike back at a volcano
  SoundManager::PlayOnceAt(Object().Position(), "VolcanoFireball"_sound);
}

void VolcanoFireball::CheckActive() {
  if (!isActive) Get<Animator>()->Play("NULL");
}

// Ignores distant explosions and gentle touches.
HitResult VolcanoFireball::Damage(const DamageArgs& hit) {
  constexpr double near = 6;
  const bool isFar = (hit.Reach > 0 || hit.Blast) && Distance(hit.From, Object().Position()) >= near;
  if (isFar || hit.DoesNoDamage()) return HitResult::Ignored;
  DeactivateVolcano();
  return HitResult::Stopped;
}

void VolcanoFireball::DeactivateVolcano() {
  constexpr double moment = 0.1;  // seconds in which one explosion may hit several times
  if (!isActive && waited < moment - shootCooldown) return;
  SoundManager::PlayOnceAt(Object().Position(), "VolcanoCooldown"_sound);
  waited = -shootCooldown;
  if (!std::exchange(isActive, false)) return;
  idleParticle->Stop();
  inactiveParticle->Play();
}

}  // namespace quill

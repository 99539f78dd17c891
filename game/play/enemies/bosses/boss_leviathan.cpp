#include "game/play/enemies/bosses/boss_leviathan.h"

#include "engine/anim/animator.h"
#include "engine/audio/audio_source.h"
#include "engine/object/fields.h"
#include "engine/render/particle_system.h"
#include "game/play/enemies/weak_spot.h"
#include "game/play/enemies/wounds.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(BossLeviathan);

void BossLeviathan::Describe(Type<BossLeviathan>& type) {
  type.InheritFrom<RangedBoss>();
  type.AddFields<&BossLeviathan::crystal, &BossLeviathan::hpStates>();
  type.AddClipMethods<&BossLeviathan::AttackSound>();
}

void BossLeviathan::Init() {
  RangedBoss::Init();
  maxHealth = wounds->Health();
}

Routine BossLeviathan::BossLogic() {
  anim->SetTrigger("Appear");
  PlaySound("LeviathanAppear"_sound);
  while (true) {
    co_await Seconds(RandomShotCooldown());
    anim->SetTrigger("Attack");
  }
}

void BossLeviathan::AttackSound() { attackSound = SoundManager::PlayOnce("LeviathanShoot"_sound); }

// --- Hits

HitResult BossLeviathan::DamageEnemy(const DamageArgs& hit) {
  if (wounds->IsInvulnerable() || !IsAtCrystal(hit)) return RangedBoss::DamageEnemy(hit);
  PlaySound("CrystalHit"_sound);
  crystal->Find("crystalHit")->Get<ParticleSystem>()->Play();
  DamageArgs doubled = hit;
  doubled.BossDamage *= 2;
  return RangedBoss::DamageEnemy(doubled);
}

bool BossLeviathan::IsAtCrystal(const DamageArgs& hit) const {
  constexpr double near = 0.5;
  return DistanceToSpot(*crystal->Get<Collider>(), hit) <= near;
}

void BossLeviathan::Hurt(const DamageArgs& hit) {
  RangedBoss::Hurt(hit);
  if (attackSound) attackSound->Object().Destroy();
  ShowHealth();
}

void BossLeviathan::PlayDeath(const DamageArgs& hit) {
  RangedBoss::PlayDeath(hit);
  ShowHealth();
}

void BossLeviathan::ShowHealth() const {
  const int steps = static_cast<int>(hpStates.size()) - 1;
  const int shown = (wounds->Health() * steps + maxHealth - 1) / maxHealth;  // rounds up; 0 is dead
  for (int i = 0; i <= steps; ++i) hpStates[i]->SetActive(i == shown);
}

}  // namespace quill

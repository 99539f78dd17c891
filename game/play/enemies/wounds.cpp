#include "game/play/enemies/wounds.h"

#include <algorithm>
#include <utility>

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"

namespace quill {

COMPONENT(Wounds);

namespace {

constexpr double pauseAfterHit = 1;

bool IsInBossStage() {
  const LevelProgression* level = LevelProgression::Instance();
  return level && level->IsBossStage();
}

}  // namespace

void Wounds::Describe(Type<Wounds>& type) { type.AddFields<&Wounds::health, &Wounds::maxDamagePerSecond>(); }

void Wounds::CountDamageForInvulnerability(int damage) {
  if (Time::Now() >= lastHitTime + pauseAfterHit) damageOverTime = 0;
  damageOverTime += damage;
  lastHitTime = Time::Now();
}

bool Wounds::IsInvulnerable() const {
  return damageOverTime >= maxDamagePerSecond && Time::Now() < lastHitTime + pauseAfterHit;
}

void Wounds::Show() {
  if (IsInBossStage() && !std::exchange(isShown, true)) LevelEvents::bossWoke.Raise(health);
}

void Wounds::TakeOverHealth(const Wounds& former) {
  health = former.health;
  isShown = true;
}

bool Wounds::TakeDamage(int damage) {
  if (health == 0) return false;
  Show();  // all hearts appear before one is lost
  health = std::max(0, health - damage);
  if (IsInBossStage()) LevelEvents::bossHurt.Raise(damage);
  if (health == 0 && IsInBossStage()) LevelEvents::bossDied.Raise();
  return health > 0;
}

}  // namespace quill

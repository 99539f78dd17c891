#include "game/play/enemies/vehicles/tank_operator.h"

#include <string>
#include <utility>

#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "game/play/enemies/vehicles/tank.h"
#include "game/ui/sound/hum.h"

namespace quill {

COMPONENT(TankOperator);

void TankOperator::Describe(Type<TankOperator>& type) {
  type.InheritFrom<LimbedEnemy>();
  type.AddPoses({"scared", "escape", "victory"});
  type.AddClipMethods<&TankOperator::StartEscape, &TankOperator::Visible, &TankOperator::Invisible,
                      &TankOperator::StopIgnoreCollision>();
}

Tank* TankOperator::Vehicle() const { return GetInParents<Tank>(); }

// --- Hits and death

HitResult TankOperator::DamageEnemy(const DamageArgs& hit) {
  if (!isVisible) return HitResult::Ignored;
  // The hull keeps lightning away from its operator.
  if (hasProtection && hit.Bones != SkeletonType::None) return HitResult::Ignored;
  if (hasProtection && Vehicle()) return Vehicle()->Damage(hit);
  return LimbedEnemy::DamageEnemy(hit);
}

void TankOperator::GetPoisoned() {
  if (!hasProtection) LimbedEnemy::GetPoisoned();
}

void TankOperator::OnChildParticleHit(SceneObject& particles) {
  if (!hasProtection) LimbedEnemy::OnChildParticleHit(particles);
}

void TankOperator::PlayDeath(const DamageArgs& hit) {
  Tank* tank = Vehicle();
  for (const char* each : {"crank", "post"})
    if (SceneObject* part = figure->Part(each)) part->Destroy();
  PlayDeathCry("Enemy_Death"_sound);
  Object().SetParent(nullptr);
  PlayRagdollDeath(hit);
  if (tank) tank->Die(hit);
}

// --- Behavior

void TankOperator::GetScared() {
  isScared = true;
  SetPose("scared");
  PlaySound("Enemy_Alert"_sound);
}

void TankOperator::StartRotate() {
  if (isDead || isWinning) return;
  SetPose("escape");
  Get<Hum>()->SetEnabled(true);
}

void TankOperator::StartEscape() {
  if (!isWinning && Vehicle()) Vehicle()->StartEscape();
}

void TankOperator::Celebrate() {
  hasWon = true;
  Get<Hum>()->SetEnabled(false);
  SetPose("victory" + std::to_string(Random::Range(1, 4)));
}

// The operator gets scared when the postman respawns after his death. If the operator was already scared
// before that death, it also starts to turn the crank.
void TankOperator::OnAlert() {
  constexpr double fright = 0.7;
  if (!std::exchange(hasWon, false)) return;
  if (isScared) Invoke(&TankOperator::StartRotate, fright);
  GetScared();
}

}  // namespace quill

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
  type.Inherit<LimbedEnemy>();
  type.Poses({"scared", "escape", "victory"});
  type.ClipMethods<&TankOperator::StartEscape, &TankOperator::Visible, &TankOperator::Invisible,
                   &TankOperator::StopIgnoreCollision>();
}

Tank* TankOperator::Vehicle() const { return GetInParents<Tank>(); }

// --- What becomes of him

HitAnswer TankOperator::DamageEnemy(const DamageArgs& hit) {
  if (!isVisible) return HitAnswer::Ignored;
  if (hasProtection && hit.Bones != SkeletonType::None) return HitAnswer::Ignored;  // it stays in the hull
  if (hasProtection && Vehicle()) return Vehicle()->Damage(hit);
  return LimbedEnemy::DamageEnemy(hit);
}

void TankOperator::GetPoisoned() {
  if (!hasProtection) LimbedEnemy::GetPoisoned();
}

void TankOperator::OnChildParticleHit(SceneObject& particles) {
  if (!hasProtection) LimbedEnemy::OnChildParticleHit(particles);
}

void TankOperator::DieOf(const DamageArgs& hit) {
  Tank* tank = Vehicle();
  for (const char* each : {"crank", "post"})
    if (SceneObject* part = figure->Part(each)) part->Destroy();
  PlayLastCry("Enemy_Death"_sound);
  Object().SetParent(nullptr);
  FallApart(hit);
  if (tank) tank->Die(hit);
}

// --- What he does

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

// The player is back from the dead! Who was frightened before has had enough.
void TankOperator::OnAlert() {
  constexpr double fright = 0.7;
  if (!std::exchange(hasWon, false)) return;
  if (isScared) Invoke(&TankOperator::StartRotate, fright);
  GetScared();
}

}  // namespace quill

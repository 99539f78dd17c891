#include "game/play/enemies/bosses/boss_aqua_wizard.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/play/enemies/bosses/bubble_shield.h"
#include "game/play/enemies/bosses/movable_aqua_bubble.h"

namespace quill {

COMPONENT(BossAquaWizard);

void BossAquaWizard::Describe(Type<BossAquaWizard>& type) {
  type.InheritFrom<RangedBoss>();
  type.AddFields<&BossAquaWizard::bubblePrefab, &BossAquaWizard::bubbleMoveZoneSize>();
  type.AddChildReferences<&BossAquaWizard::bubblesSpawnArea, &BossAquaWizard::bubblesMoveArea>();
  type.AddClipMethods<&BossAquaWizard::CastShield, &BossAquaWizard::ShotSound>();
}

void BossAquaWizard::Init() {
  RangedBoss::Init();
  shield = GetInChildren<BubbleShield>();
}

// The wizard's entrance ends when its clip calls `CastShield` for the first time.
Routine BossAquaWizard::BossLogic() {
  anim->SetTrigger("Appear");
  PlaySound("AquaWizardAppear"_sound);
  co_await Until([this] { return hasRisen; });
  while (true) {
    nextShot = Time::Now() + RandomShotCooldown();
    co_await Until([this] { return Time::Now() >= nextShot; });
    if (!shield->IsActive()) StartWhileAlive(ReactivateShield());
    co_await NextFrame();
    anim->SetTrigger("Attack");
  }
}

// --- Bubbles

void BossAquaWizard::CastShield() {
  if (isDead) return;
  hasRisen = true;
  PlaySound("ShieldCast"_sound);
  shield->Activate();
}

Routine BossAquaWizard::ReactivateShield() {
  constexpr int fewest = 2, most = 4;
  anim->SetTrigger("Shield");
  for (int i = Random::Range(fewest, most + 1); i > 0; --i) {
    SendBubble();
    co_await Seconds(Random::Range(0.7, 1.5));
  }
}

void BossAquaWizard::SendBubble() {
  const Vec2 nest = bubblesSpawnArea->Position(), nestSize = bubblesSpawnArea->LocalScale();
  const double sky = bubblesMoveArea->Position().y, skyHeight = bubblesMoveArea->LocalScale().y;
  const double x = nest.x + Random::Range(-0.5, 0.5) * nestSize.x;
  const Vec2 middle{x, sky + Random::Range(-0.5, 0.5) * skyHeight};
  const Vec2 reach = Vec2{bubbleMoveZoneSize, bubbleMoveZoneSize} / 2;
  // The bubble is a child of the boss, because the boss's own shots pass through its children.
  SceneObject* bubble =
      Assets::Instantiate(bubblePrefab, {.position = Vec2{x, nest.y + nestSize.y / 2}, .parent = &Object()});
  if (bubble) bubble->Get<MovableAquaBubble>()->MoveTo({middle - reach, middle + reach});
}

bool BossAquaWizard::HasActiveShield() const { return shield && shield->IsProtecting(); }

// --- Hits

// The wizard can't be damaged during its entrance or behind its shield. Lightning destroys the shield.
HitResult BossAquaWizard::DamageEnemy(const DamageArgs& hit) {
  if (hasRisen && !HasActiveShield()) return RangedBoss::DamageEnemy(hit);
  if (hit.Bones != SkeletonType::None) shield->Deactivate();
  return HitResult::ThrownBack;
}

// A wound shortens the wait for the next shot.
void BossAquaWizard::Hurt(const DamageArgs& hit) {
  constexpr double answerTime = 3;
  RangedBoss::Hurt(hit);
  nextShot = std::min(nextShot, Time::Now() + answerTime);
}

void BossAquaWizard::PlayDeath(const DamageArgs& hit) {
  RangedBoss::PlayDeath(hit);
  for (BubbleShield* each : Object().GetAllInChildren<BubbleShield>()) each->Deactivate();
}

}  // namespace quill

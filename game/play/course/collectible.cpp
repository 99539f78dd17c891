#include "game/play/course/collectible.h"

#include "engine/data/random.h"
#include "game/base/tags.h"
#include "game/play/level/enemy.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/profile/progress/level_series.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(StarCollectible);
COMPONENT(KeyCollectible);

namespace {

constexpr int takenState = 4;

// True for living enemies that walk, fly or roll by on their own: they don't collect anything.
bool IsSelfMovingEnemy(const SceneObject& other) {
  const auto* enemy = other.GetInParents<Enemy>();
  return enemy && !enemy->isDead && !enemy->IsOffBalance();
}

bool AreStarsLeft() {
  const PlayedLevel& played = PlayedLevel::Current();
  return !played.IsTrial() && !LevelSeries::Of(played).HasAllStars(played.number);
}

}  // namespace

void Collectible::OnStart() {
  if (!AreStarsLeft()) return Object().Destroy();
  anim = GetInChildren<Animator>();
  for (Collider* each : Object().GetAllInChildren<Collider>()) colls.push_back(each);
  if (anim) anim->SetInteger("state", Random::cosmetic.Range(1, IdleAnimationCount() + 1));
}

void Collectible::OnTrigger(const Trigger& touch) {
  if (!touch.other || IsSelfMovingEnemy(*touch.other)) return;
  if (touch.other->tag.IsOneOf({Tags::Rocket, Tags::SkillRocket, Tags::NukeBomb, Tags::Enemy, Tags::Player1,
                                Tags::Wood, Tags::Stone, Tags::Metal, Tags::Glass, Tags::ChainLink,
                                Tags::Barrel, Tags::Trap}))
    PickUp();
}

HitResult Collectible::Damage(const DamageArgs& hit) {
  if (hit.BossDamage > 0) PickUp();
  return HitResult::Ignored;  // the shot flies on
}

void Collectible::OnParticleHit(SceneObject&) { PickUp(); }

void Collectible::PickUp() {
  if (isPicked) return;
  isPicked = true;
  SoundManager::PlayOnceAt(Object().Position(), "Level_Stars"_sound);
  for (const Ref<Collider>& each : colls)
    if (each) each->SetEnabled(false);
  Earn();
  LevelEvents::collected.Raise(Object().Position());
  if (anim) anim->SetInteger("state", takenState);
  Invoke(&Collectible::Hide, 1);
}

void Collectible::Earn() {
  if (std::exchange(isEarned, true) || !AreStarsLeft()) return;
  if (LevelProgression* level = LevelProgression::Instance()) level->TakeStar();
}

void Collectible::Hide() { Object().SetActive(false); }

}  // namespace quill

#include "game/play/enemies/bosses/skeleton_diver.h"

#include "engine/anim/animator.h"
#include "engine/object/fields.h"

namespace quill {

COMPONENT(SkeletonDiver);

void SkeletonDiver::Describe(Type<SkeletonDiver>& type) {
  type.InheritFrom<RangedBoss>();
  type.AddFields<&SkeletonDiver::walkSpeed>();
  type.AddChildReferences<&SkeletonDiver::stayPosition>();
  type.AddClipMethods<&SkeletonDiver::StepSound, &SkeletonDiver::ReloadSound>();
}

Routine SkeletonDiver::BossLogic() {
  constexpr double breath = 1;
  const double stayX = stayPosition->Position().x;
  if (Object().Position().x > stayX) anim->SetTrigger("Walk");
  while (Object().Position().x > stayX) {
    co_await NextFrame();
    if (!anim->IsInState("Hit")) Step(walkSpeed);
  }
  anim->SetTrigger("Idle");
  co_await Seconds(breath);
  while (true) {
    anim->SetTrigger("Attack");
    co_await Seconds(RandomShotCooldown());
  }
}

// Hits don't interrupt a throw that has begun.
void SkeletonDiver::Hurt(const DamageArgs& hit) {
  RangedBoss::Hurt(hit);
  if (anim->IsInState("SkeletonDiver_Attack") || anim->IsInState("SkeletonDiver_Reload"))
    anim->ResetTrigger("Hit");
}

}  // namespace quill

#include "game/play/enemies/bosses/boss_skeleton_pirate.h"

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "game/play/player/player_dynamic_holder.h"

namespace quill {

COMPONENT(BossSkeletonPirate);

void BossSkeletonPirate::Describe(Type<BossSkeletonPirate>& type) {
  type.InheritFrom<BossBase>();
  type.AddFields<&BossSkeletonPirate::walkSpeed, &BossSkeletonPirate::deathVfx>();
  type.AddClipMethods<&BossSkeletonPirate::StepSound, &BossSkeletonPirate::DamagePlayer>();
}

Routine BossSkeletonPirate::BossLogic() {
  constexpr double pause = 2;
  anim->SetTrigger("Walk");
  while (!ReachesPlayer()) {
    co_await NextFrame();
    Step(walkSpeed);
  }
  while (true) {
    if (Postman::Living()) anim->SetTrigger("Attack");
    co_await Seconds(pause);
  }
}

bool BossSkeletonPirate::ReachesPlayer() const {
  constexpr double reach = 5;
  const PlayerController* player = PlayerDynamicHolder::Player();
  return player && Object().Position().x <= player->Object().Position().x + reach;
}

void BossSkeletonPirate::DamagePlayer() { StrikePlayer("OrkAttack"_sound, Object().Position()); }

void BossSkeletonPirate::Collapse() {
  Assets::Instantiate(deathVfx, {.position = Middle()});
  Perish();
  Object().Destroy();
}

}  // namespace quill

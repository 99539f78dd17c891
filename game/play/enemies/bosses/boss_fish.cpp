#include "game/play/enemies/bosses/boss_fish.h"

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "game/play/level/postman.h"

namespace quill {

COMPONENT(BossFish);

void BossFish::Describe(Type<BossFish>& type) {
  type.InheritFrom<RangedBoss>();
  type.AddFields<&BossFish::attackIndicator, &BossFish::damageTakenVfx>();
  type.AddClipMethods<&BossFish::ShotSound>();
}

Routine BossFish::BossLogic() {
  constexpr double surfacing = 0.7;
  anim->SetTrigger("Appear");
  co_await Seconds(surfacing);
  PlaySound("FlyingFishAppear"_sound);
  while (true) {
    co_await Seconds(RandomShotCooldown());
    co_await Blink();
    if (Postman::Living()) anim->SetTrigger("Attack");
  }
}

Routine BossFish::Blink() {
  constexpr double warning = 0.5;
  PlaySound("FlyingFishBlink"_sound);
  attackIndicator->SetActive(true);
  co_await Seconds(warning);
  attackIndicator->SetActive(false);
  co_await Seconds(warning);
}

void BossFish::Hurt(const DamageArgs& hit) {
  RangedBoss::Hurt(hit);
  Assets::Instantiate(damageTakenVfx, {.position = hit.Point});
}

void BossFish::Collapse() {
  attackIndicator->SetActive(false);
  RangedBoss::Collapse();
}

}  // namespace quill

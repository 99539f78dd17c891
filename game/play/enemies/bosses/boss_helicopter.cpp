#include "game/play/enemies/bosses/boss_helicopter.h"

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "game/play/enemies/damaged_look.h"
#include "game/play/level/postman.h"

namespace quill {

COMPONENT(BossHelicopter);

void BossHelicopter::Describe(Type<BossHelicopter>& type) {
  type.InheritFrom<RangedBoss>();
  type.AddFields<&BossHelicopter::rockets, &BossHelicopter::rocketInterval>();
}

Routine BossHelicopter::BossLogic() {
  anim->SetTrigger("Appear");
  while (true) {
    const double half = RandomShotCooldown() / 2;
    co_await Seconds(half);
    for (const Ref<SceneObject>& each : rockets) each->SetActive(true);
    co_await Seconds(half);
    co_await FireSalvo();
  }
}

Routine BossHelicopter::FireSalvo() {
  for (const Ref<SceneObject>& rocket : rockets) {
    if (!Postman::Living()) co_return;
    muzzle = rocket;
    rocket->SetActive(false);
    Shoot();
    anim->SetTrigger("Hit");  // looks like recoil
    co_await Seconds(rocketInterval);
  }
}

void BossHelicopter::Hurt(const DamageArgs& hit) {
  RangedBoss::Hurt(hit);
  if (++hits > 1) return anim->SetTrigger("CritHit");
  ShowDamage(anim->Object(), "-cracked");  // cracks the windshield
}

}  // namespace quill

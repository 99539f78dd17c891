#include "game/play/enemies/bosses/boss_shark.h"

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/play/devices/water/geyser.h"

namespace quill {

COMPONENT(BossShark);

void BossShark::Describe(Type<BossShark>& type) {
  type.InheritFrom<RangedBoss>();
  type.AddFields<&BossShark::walkSpeed, &BossShark::geysersDurationMin, &BossShark::geysersDurationMax,
                 &BossShark::stuffing>();
  type.AddChildReferences<&BossShark::stayPosition, &BossShark::lowGeyser, &BossShark::lowGeyser2,
                          &BossShark::highGeyser>();
  type.AddClipMethods<&BossShark::WalkSound, &BossShark::PrepareShoot, &BossShark::EnableGeysers>();
}

void BossShark::Init() {
  RangedBoss::Init();
  for (SceneObject* each :
       {&*stayPosition, &lowGeyser->Object(), &lowGeyser2->Object(), &highGeyser->Object()})
    each->SetParent(Object().Parent());  // so that the geysers don't move with the shark
}

// The pause before a stomp lets the clip of the last shot finish.
Routine BossShark::BossLogic() {
  constexpr double spitTime = 1.2;
  anim->SetTrigger("Walk");
  while (Object().Position().x > stayPosition->Position().x) {
    co_await NextFrame();
    Step(walkSpeed);
  }
  anim->SetTrigger("Idle");
  hasArrived = true;
  while (true) {
    shotsLeft = RandomShotsCount();
    while (shotsLeft > 0) {
      co_await Seconds(RandomShotCooldown());
      if (shotsLeft-- > 0) anim->SetTrigger("Attack");
    }
    if (!geysersEnabled) co_await Seconds(spitTime);
    if (!geysersEnabled) Stomp();
    co_await Seconds(Random::Range(geysersDurationMin, geysersDurationMax));
    DisableGeysers();
  }
}

// --- Geysers

void BossShark::Stomp() {
  geysersEnabled = true;
  anim->SetTrigger("Stomp");
}

void BossShark::EnableGeysers() {
  if (isDead) return;
  shotsLeft = 0;
  lowGeyser->EnableWater(Random::Range(0.0, 0.5));
  lowGeyser2->EnableWater(Random::Range(0.0, 0.5));
  highGeyser->EnableWater(Random::Range(0.7, 1.0));
  PlaySound("SharkBossStomp"_sound);
}

void BossShark::DisableGeysers() {
  geysersEnabled = false;
  for (Geyser* each : {&*lowGeyser, &*lowGeyser2, &*highGeyser}) each->DisableWater();
}

// --- Hits

void BossShark::Hurt(const DamageArgs& hit) {
  RangedBoss::Hurt(hit);
  if (hasArrived && !geysersEnabled && Random::Value() > 0.5) Stomp();
}

void BossShark::Collapse() {
  Assets::Instantiate(stuffing, {.position = Middle()});
  FallApart();
}

}  // namespace quill

#include "game/play/enemies/bosses/boss_base.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/play/enemies/body_part.h"
#include "game/play/level/level_events.h"
#include "game/ui/sound/hum.h"

namespace quill {

void BossBase::Describe(Type<BossBase>& type) {
  type.InheritFrom<EnemyController>();
  type.AddFields<&BossBase::damageSound, &BossBase::deathSound>();
  type.AddMethods<&BossBase::Arrive, &BossBase::Perish>();
}

void BossBase::Init() {
  EnemyController::Init();
  isOutOfScreen = true;
  for (Collider* each : anim->Object().GetAllInChildren<Collider>()) {
    if (each->IsTrigger()) continue;
    each->Object().Add<BodyPart>();
    colliders.push_back(each);
  }
  if (!anim->Calls("Arrive")) return;
  SetSolid(false);  // it pushes nothing during its entrance
  LevelEvents::shotFired.Add(this, &BossBase::OnPlayerShotFired);
}

// A boss that is still off screen also reacts to shots that hit nothing, as there may be nothing to hit.
void BossBase::OnPlayerShotFired() {
  constexpr double longFlight = 4;  // seconds
  Invoke(&BossBase::Alert, longFlight);
}

void BossBase::SetSolid(bool solid) {
  for (const Ref<Collider>& each : colliders)
    if (each) each->SetEnabled(solid);  // null if the part has broken off
}

void BossBase::OnAlert() {
  if (Hum* engine = Get<Hum>()) engine->SetEnabled(true);
  StartWhileAlive(BossLogic());
}

// Holes don't stop a boss. Otherwise, they could keep it out of the fight.
void BossBase::Step(double speed) {
  if (!IsStruckByLightning()) Object().SetPosition(Object().Position() - Vec2{speed * Time::Delta(), 0});
}

void BossBase::Hurt(const DamageArgs&) {
  PlaySound(damageSound);
  anim->SetTrigger("Hit");
}

void BossBase::PlayDeath(const DamageArgs&) {
  isDead = true;
  PlaySound(deathSound);
  Collapse();
}

void BossBase::Collapse() {
  SetSolid(false);
  anim->SetTrigger("Death");
}

void BossBase::FallApart() {
  Figure& figure = *GetInChildren<Figure>();
  figure.BecomeRagdoll();
  for (const Body* limb : figure.Limbs()) limb->Object().SetLayer(Layer::deadBody);
  Perish();
}

}  // namespace quill

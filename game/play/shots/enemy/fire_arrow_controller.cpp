#include "game/play/shots/enemy/fire_arrow_controller.h"

#include "engine/object/fields.h"
#include "engine/render/particle_system.h"
#include "engine/render/sorting_group.h"
#include "game/play/hits/shelter.h"
#include "game/play/level/postman.h"

namespace quill {

COMPONENT(FireArrowController);

namespace {

constexpr int behindGround = -20;

}  // namespace

void FireArrowController::Describe(Type<FireArrowController>& type) {
  type.InheritFrom<ArrowController>();
  type.AddFields<&FireArrowController::fireDamageDelay, &FireArrowController::fireDamage,
                 &FireArrowController::damageTimes, &FireArrowController::burningTime,
                 &FireArrowController::fireParticle, &FireArrowController::group>();
}

void FireArrowController::DamagePlayer(Collider& other) {
  ArrowController::DamagePlayer(other);
  Start(&FireArrowController::Burn);
}

// The fire only hurts the postman in whom the arrow sticks, not the new one who replaces him after a revive.
// A shield puts the fire out.
Routine FireArrowController::Burn() {
  for (int i = 0; i < damageTimes; ++i) {
    co_await Seconds(fireDamageDelay);
    if (Shelter::IsSheltered(Object().Position())) break;
    if (auto* player = Object().GetInParents<Postman>())
      player->ReceiveDamage(fireDamage, Object().Position(), owner.Get());
  }
  co_await Seconds(fireDamageDelay);
  StopFire();
}

void FireArrowController::GetParticle(SceneObject& ground) {
  ArrowController::GetParticle(ground);
  if (group) group->order = behindGround;
  Invoke(&FireArrowController::StopFire, burningTime);
}

void FireArrowController::StopFire() {
  if (fireParticle) fireParticle->Stop();
}

}  // namespace quill

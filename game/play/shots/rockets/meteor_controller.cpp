#include "game/play/shots/rockets/meteor_controller.h"

#include "engine/object/fields.h"
#include "game/base/tags.h"

namespace quill {

COMPONENT(MeteorController);

void MeteorController::Describe(Type<MeteorController>& type) {
  type.InheritFrom<ExplosiveProjectile>();
  type.AddFields<&MeteorController::collisionDestructionRadius>();
}

void MeteorController::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !CountsAsTarget(*trigger.other)) return;
  if (trigger.other->tag == Tags::Ground) return Explode(nullptr);
  Strike(*trigger.other,
         {.BossDamage = bossDamage,
          .BalkDamage = DamageArgs::damageThatBreaksAll,
          .PlayerDamage = playerDamage,
          .Point = trigger.other->Position(),
          .From = Object().Position(),
          .Blast = Destruction{DestructionType::Regular, collisionDestructionRadius, scorchType}});
}

}  // namespace quill

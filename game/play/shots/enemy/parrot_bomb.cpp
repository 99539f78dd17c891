#include "game/play/shots/enemy/parrot_bomb.h"

#include "engine/physics/body.h"
#include "game/base/tags.h"
#include "game/play/level/enemy.h"

namespace quill {

COMPONENT(ParrotBomb);

void ParrotBomb::Drop() {
  if (std::exchange(isDropped, true)) return;
  Activate();
  Object().SetParent(nullptr);
  rb->SetKind(BodyType::Dynamic);
}

HitResult ParrotBomb::Damage(const DamageArgs&) {
  Explode(nullptr);
  return HitResult::FliesOn;
}

// Ignores enemies while a parrot carries it: parrots fly close together.
void ParrotBomb::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || (!isDropped && trigger.other->GetInParents<Enemy>())) return;
  if (trigger.other->tag == Tags::Rocket || (isActive && CountsAsTarget(*trigger.other)))
    Explode(trigger.otherCollider.Get());
}

}  // namespace quill

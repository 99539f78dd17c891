#include "game/play/shots/enemy/parrot_bomb.h"

#include "engine/physics/body.h"
#include "game/base/tags.h"

namespace quill {

COMPONENT(ParrotBomb);

void ParrotBomb::Drop() {
  if (std::exchange(isDropped, true)) return;
  Activate();
  Object().SetParent(nullptr);
  rb->SetKind(BodyType::Dynamic);
}

HitAnswer ParrotBomb::Damage(const DamageArgs&) {
  Explode(nullptr);
  return HitAnswer::FliesOn;
}

void ParrotBomb::OnTrigger(const Trigger& trigger) {
  if (!trigger.other) return;
  if (trigger.other->tag == Tags::Rocket || (isActive && CountsAsTarget(*trigger.other)))
    Explode(trigger.otherCollider.Get());
}

}  // namespace quill

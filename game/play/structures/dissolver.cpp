#include "game/play/structures/dissolver.h"

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/play/level/postman.h"
#include "game/play/structures/explodable.h"
#include "game/play/structures/fragment.h"

namespace quill {

COMPONENT(Dissolver);

void Dissolver::Describe(Type<Dissolver>& type) { type.AddFields<&Dissolver::lifetime>(); }

void Dissolver::OnFrame() {
  if (const Postman* player = Postman::Instance()) Object().SetPosition(player->Object().Position());
  lifetime -= Time::Delta();
  if (lifetime < 0) Object().Destroy();
}

void Dissolver::OnTrigger(const Trigger& trigger) {
  if (trigger.other && trigger.other->Get<Fragment>()) Explodable::DissolveParticle(trigger.other, 0, 0.1);
}

}  // namespace quill

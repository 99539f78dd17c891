#include "game/play/shots/detonator.h"

#include "game/play/shots/projectile.h"
#include "game/play/shots/tap_trigger.h"

namespace quill {

COMPONENT(Detonator);

void Detonator::OnCreate() { Get<TapTrigger>()->tapped.Add(this, &Detonator::Detonate); }

void Detonator::Detonate() {
  Burst(Object().Position());
  Get<Projectile>()->End();
}

}  // namespace quill

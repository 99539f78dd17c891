#include "game/play/hits/fire_radius.h"

#include "engine/object/fields.h"
#include "engine/physics/collider.h"

namespace quill {

COMPONENT(FireRadius);

void FireRadius::SpawnRadius(double size, double duration) {
  Get<CircleCollider>()->SetRadius(size);
  Object().SetActive(true);
  Object().Destroy(duration);
}

// To whatever can burn, this is a flame like any other. Stars stay for who shoots them.
void FireRadius::OnTrigger(const Trigger& trigger) {
  if (trigger.other && trigger.other->tag != "Star")
    trigger.other->Deliver(Hook::ParticleHit, [this](Component& each) { each.OnParticleHit(Object()); });
}

}  // namespace quill

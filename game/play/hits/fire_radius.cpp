#include "game/play/hits/fire_radius.h"

#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "game/base/tags.h"
#include "game/play/hits/shelter.h"

namespace quill {

COMPONENT(FireRadius);

void FireRadius::Describe(Type<FireRadius>& type) { type.AddFields<&FireRadius::timeAlive>(); }

void FireRadius::DieDown() {
  constexpr double lastFlames = 0.7;
  Get<CircleCollider>()->SetEnabled(false);
  if (auto* flames = Get<ParticleSystem>()) flames->Stop();
  Object().Destroy(lastFlames);
}

// Ignites an object by notifying it of a flame particle. Skips objects that the blast has just deactivated,
// and stars, which only shots may collect.
void FireRadius::OnTrigger(const Trigger& trigger) {
  if (trigger.other && trigger.other->ActiveInHierarchy() && trigger.other->tag != Tags::Star &&
      !Shelter::Protects(trigger.other->Position(), Object().Position()))
    trigger.other->Dispatch(Hook::ParticleHit, [this](Component& each) { each.OnParticleHit(Object()); });
}

}  // namespace quill

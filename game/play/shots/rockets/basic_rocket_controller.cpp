#include "game/play/shots/rockets/basic_rocket_controller.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"

namespace quill {

COMPONENT(BasicRocketController);

void BasicRocketController::OnPhysicsStep() {
  if (rb) Object().SetAngle(rb->Velocity().Angle());
}

// Everything of a level stands below something; what flies about freely does not stop a rocket.
void BasicRocketController::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || trigger.other->tag == "Star") return;
  if (trigger.other->Parent() || trigger.other->name == "Destroyable") Explode(trigger.otherCollider.Get());
}

}  // namespace quill

#include "game/play/devices/ropes/rotating_platform.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"

namespace quill {

COMPONENT(RotatingPlatform);

void RotatingPlatform::Describe(Type<RotatingPlatform>& type) { type.AddFields<&RotatingPlatform::speed>(); }

// Set in every step, because an enemy's shield may have frozen the platform.
void RotatingPlatform::OnPhysicsStep() { Get<Body>()->SetAngularVelocity(speed); }

}  // namespace quill

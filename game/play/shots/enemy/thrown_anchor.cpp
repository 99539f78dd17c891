#include "game/play/shots/enemy/thrown_anchor.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/time/clock.h"
#include "game/base/tags.h"

namespace quill {

COMPONENT(ThrownAnchor);

void ThrownAnchor::Describe(Type<ThrownAnchor>& type) {
  type.AddFields<&ThrownAnchor::rotationSpeed, &ThrownAnchor::holdTime>();
}

void ThrownAnchor::OnPhysicsStep() {
  if (hasCollided) return;
  const double most = rotationSpeed * Time::physicsStep, angle = Object().Angle();
  const double shaftBehind = Get<Body>()->Velocity().Angle() + 90;
  Object().SetAngle(angle + std::clamp(SignedAngle(shaftBehind - angle), -most, most));
}

void ThrownAnchor::OnContact(const Contact& contact) {
  if (!contact.other) return;
  hasCollided = true;
  if (contact.other->tag != Tags::Ground) return;
  Body& body = *Get<Body>();
  body.SetVelocity({});
  body.Freeze(true, true, true);
  Object().Destroy(holdTime);
}

}  // namespace quill

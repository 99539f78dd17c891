#include "game/play/shots/enemy/thrown_anchor.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/base/tags.h"
#include "game/play/hits/enemy_shot.h"

namespace quill {

COMPONENT(ThrownAnchor);

void ThrownAnchor::Describe(Type<ThrownAnchor>& type) {
  type.AddFields<&ThrownAnchor::rotationSpeed, &ThrownAnchor::holdTime>();
}

// Lets the anchor pass the ship from which it is thrown.
void ThrownAnchor::OnStart() {
  const Component* thrower = Get<EnemyShot>()->owner.Get();
  const SceneObject* carrier = thrower ? thrower->Object().Parent() : nullptr;
  if (const Body* ship = carrier ? carrier->GetInParents<Body>() : nullptr)
    EnemyShot::IgnoreCollisions(Object(), ship->Object());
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
  constexpr double fadeTime = 0.4;
  Tween::Fade(*GetInChildren<SpriteRenderer>(), 0, fadeTime).After(holdTime - fadeTime);
  Object().Destroy(holdTime);
}

}  // namespace quill

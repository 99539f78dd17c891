#include "game/play/devices/water/floating_object.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "game/base/tags.h"

namespace quill {

COMPONENT(FloatingObject);

void FloatingObject::Describe(Type<FloatingObject>& type) { type.AddFields<&FloatingObject::_brokenVfx>(); }

HitResult FloatingObject::Damage(const DamageArgs&) {
  Explode();
  return HitResult::Stopped;
}

void FloatingObject::Explode() {
  if (std::exchange(isBroken, true)) return;
  for (SceneObject* rider : std::vector<SceneObject*>(Object().Children())) {
    Body* body = rider->Get<Body>();
    if (!body) continue;
    // Riders stay in the level's tree, because shots pass through objects outside it.
    rider->SetParent(Object().Parent());
    body->SetKind(BodyType::Dynamic);
    if (rider->tag == Tags::Enemy) Strike(*rider, {.Point = rider->Position()});
  }
  Assets::Instantiate(_brokenVfx, {.position = Object().Position(), .angle = Object().Angle()});
  Object().Destroy();
}

}  // namespace quill

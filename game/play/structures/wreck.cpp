#include "game/play/structures/wreck.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/play/structures/explodable.h"
#include "game/play/structures/rubble.h"

namespace quill {

Body& Wreck::Release(SceneObject& part) const {
  constexpr double soonest = 2, latest = 5;
  const Body* whole = part.Parent() ? part.Parent()->GetInParents<Body>() : nullptr;
  const Vec2 velocity = whole ? whole->VelocityAt(part.Position()) : Vec2{};
  const double turn = whole ? whole->AngularVelocity() : 0;
  part.SetParent(nullptr);
  Body* body = part.Get<Body>();
  if (!body) {
    body = &part.Add<Body>();
    body->SetMass(mass);
    body->SetGravityScale(gravityScale);
    body->SetDrag(drag);
    body->SetAngularDrag(drag);
  }
  body->SetKind(BodyType::Dynamic);
  body->SetSimulated(true);
  body->SetVelocity(velocity + push);
  body->SetAngularVelocity(turn + spin);
  for (Collider* each : part.GetAll<Collider>()) each->SetEnabled(true);
  part.SetActive(true);
  if (scorch) Explodable::GetScorch(*scorch, body);
  if (crumbles) {
    if (!part.Get<Rubble>()) part.Add<Rubble>();
    Explodable::DissolveParticle(part, soonest, latest);
  }
  return *body;
}

}  // namespace quill

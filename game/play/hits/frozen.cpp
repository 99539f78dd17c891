#include "game/play/hits/frozen.h"

#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "game/base/layer.h"

namespace quill {

COMPONENT(Frozen);

ScopedHold Frozen::Freeze(Body& body) {
  Frozen* frozen = body.Get<Frozen>();
  return (frozen ? frozen : &body.Object().Add<Frozen>())->held.Acquire();
}

std::vector<ScopedHold> Frozen::FreezeAround(Vec2 center, double radius) {
  constexpr std::uint32_t layers =
      Layers::Mask(Layer::Default) | Layers::Mask(Layer::holder) | Layers::Mask(Layer::player);
  std::vector<Collider*> buffer(200);
  std::vector<ScopedHold> holds;
  for (Collider* each : Physics::InCircle(center, radius, buffer, {.layers = layers})) {
    if (Body* body = each->AttachedBody()) holds.push_back(Freeze(*body));
  }
  return holds;
}

void Frozen::OnCreate() { held.Changed().Add(this, &Frozen::Switch); }

void Frozen::Switch(bool on) {
  Body* body = Get<Body>();
  if (!body) return;
  if (on) before = body->Kind();
  body->SetKind(on ? BodyType::Static : before);
  if (!on) body->Wake();
}

}  // namespace quill

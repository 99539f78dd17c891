#include "game/play/structures/wobbles.h"

#include <cmath>

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"

namespace quill {

COMPONENT(Wobbles);

void Wobbles::Describe(Type<Wobbles>& type) { type.AddFields<&Wobbles::strength>(); }

void Wobbles::OnBlast(Vec2 center, double radius) {
  const Collider& shape = *Get<Collider>();
  const double share = 1 - Distance(shape.ClosestPoint(center), center) / radius;
  if (share <= 0) return;
  Body& body = *Get<Body>();
  const Rect bounds = shape.Bounds();
  const Vec2 head{bounds.Center().x, bounds.max.y};
  body.AddImpulseAt({std::copysign(body.Mass() * strength * share, head.x - center.x), 0}, head);
}

}  // namespace quill

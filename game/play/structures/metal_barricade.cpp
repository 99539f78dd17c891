#include "game/play/structures/metal_barricade.h"

#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/terrain/destructible_sprite.h"

namespace quill {

COMPONENT(MetalBarricade);
COMPONENT(MetalDestructible);

namespace {

// Debug outline. Connected metal has one color, which shows whether a cut went through.
void DrawDebugOutline(Pencil& pencil, const SceneObject& metal, const SceneObject& piece, Outline outline) {
  constexpr Color gray{0.5, 0.5, 0.5}, yellow{1, 0.92, 0.016};
  constexpr Color islands[]{{1, 0, 0}, {0, 0, 1}, {0, 1, 0}, gray, yellow, {1, 0, 1}, {0, 0, 0}, {1, 1, 1}};
  for (Vec2& corner : outline) corner = piece.ToWorld(corner);
  pencil.DrawOutline(outline, islands[metal.SiblingIndex() % std::size(islands)]);
}

}  // namespace

void MetalBarricade::Describe(Type<MetalBarricade>& type) {
  type.AddFields<&MetalBarricade::ignoreDamageFromCollisions, &MetalBarricade::hasSubshatterStep>();
}

void MetalBarricade::DrawDebug(Pencil& pencil) const {
  constexpr double mark = 0.2;
  pencil.DrawCircle(Object().Position(), mark, {});
  for (const PolygonCollider* each : Object().GetAllInChildren<PolygonCollider>())
    for (const Outline& outline : each->Outlines())
      DrawDebugOutline(pencil, Object(), each->Object(), outline);
}

void MetalDestructible::DrawDebug(Pencil& pencil) const {
  const auto* sprite = Get<DestructibleSprite>();
  if (!sprite) return;
  for (const Shape& shape : sprite->Tiles())
    for (const Shape::Stretch& each : shape.outline)
      DrawDebugOutline(pencil, Object(), Object(), each.points);
}

void MetalDestructible::OnContact(const Contact& contact) {
  constexpr double hardImpact = 3;
  if (contact.speed > hardImpact) impactEffects.Show(Object(), contact, ImpactEffects::Effect::Sparks);
}

}  // namespace quill

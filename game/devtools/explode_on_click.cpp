#include "game/devtools/explode_on_click.h"

#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "engine/render/camera.h"
#include "game/play/structures/explodable.h"

namespace quill {

COMPONENT(ExplodeOnClick);

void ExplodeOnClick::OnFrame() {
  constexpr double reach = 7, strength = 84;
  const Camera* camera = Camera::Main();
  const auto* collider = Get<Collider>();
  auto* explodable = Get<Explodable>();
  if (!Input::PointerDown() || !camera || !collider || !explodable) return;
  if (!collider->Contains(camera->ToWorld(Input::PointerPosition()))) return;
  const Vec2 center = Object().Position();
  explodable->Explode(false, ScorchType::Fire, false, false);
  Collider* found[100];
  for (const Collider* each : Physics::InCircle(center, reach, found, {.triggers = false}))
    if (Body* body = each->AttachedBody())
      body->AddImpulse((body->WorldMassCenter() - center).Normalized() * strength);
}

}  // namespace quill

#include "game/play/structures/footing.h"

#include <algorithm>

#include "engine/physics/queries.h"
#include "game/base/layer.h"

namespace quill {

namespace {

bool IsHeld(const SceneObject& thing) {
  constexpr Vec2 gap{0.4, 0.4};
  constexpr std::uint32_t layers = Layer::allGround | Layers::Mask(Layer::Default);
  Collider* near[20];
  const auto holds = [&](const Collider* each) { return !each->Object().IsBelow(thing); };
  return std::ranges::any_of(thing.GetAllInChildren<Collider>(), [&](const Collider* part) {
    const Rect place = part->Bounds();
    return !part->IsTrigger() &&
           std::ranges::any_of(Physics::InBox(place.Center(), place.Size() + gap, 0, near,
                                              {.layers = layers, .triggers = false}),
                               holds);
  });
}

}  // namespace

bool Footing::IsLost(const SceneObject& thing) {
  if (!isHeld) isHeld = IsHeld(thing);
  if (!*isHeld || IsHeld(thing)) return false;
  isHeld = false;
  return true;
}

}  // namespace quill

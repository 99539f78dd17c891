#include "game/play/structures/footing.h"

#include <algorithm>

#include "engine/object/world.h"
#include "engine/physics/queries.h"
#include "engine/terrain/destructible_sprite.h"
#include "game/base/layer.h"

namespace quill {

namespace {

constexpr double pause = 0.2;  // seconds between two checks

bool IsSupported(const SceneObject& thing) {
  constexpr Vec2 margin{0.4, 0.4};
  constexpr std::uint32_t layers = Layer::allGround | Layers::Mask(Layer::Default);
  Collider* near[20];
  const auto holds = [&](const Collider* each) { return !each->Object().IsSelfOrDescendantOf(thing); };
  return std::ranges::any_of(thing.GetAllInChildren<Collider>(), [&](const Collider* part) {
    const Rect bounds = part->Bounds();
    return !part->IsTrigger() &&
           std::ranges::any_of(Physics::InBox(bounds.Center(), bounds.Size() + margin, 0, near,
                                              {.layers = layers, .triggers = false}),
                               holds);
  });
}

bool IsOnGround(const Ref<Collider>& piece) {
  constexpr Vec2 reach{0.2, 0.2};
  if (!piece) return false;
  const Rect bounds = piece->Bounds();
  Collider* earth[1];
  return !Physics::InBox(bounds.Center(), bounds.Size() + reach, 0, earth, {Layer::allGround, false}).empty();
}

// Checks points around `place`, since ropes and bridges are attached at the edge of the ground.
bool IsGroundOrGirderNear(Vec2 place) {
  constexpr double reach = 0.8, step = 45;  // radius in units, step in degrees
  for (const DestructibleSprite* each : World::FindAll<DestructibleSprite>())
    for (double angle = 0; angle < 360; angle += step)
      if (each->IsSolidAt(place + FromAngle(angle) * reach)) return true;
  return false;
}

}  // namespace

bool Footing::DetectLoss(const SceneObject& thing) {
  if (!wasSupported) wasSupported = IsSupported(thing);
  if (!*wasSupported || IsSupported(thing)) return false;
  wasSupported = false;
  return true;
}

Routine WatchGroundBelow(Ref<Collider> piece, std::function<void()> lost) {
  while (!IsOnGround(piece)) co_await Seconds(pause);
  while (IsOnGround(piece)) co_await Seconds(pause);
  lost();
}

Routine WatchHangingPoint(Vec2 place, std::function<void()> lost) {
  co_await Seconds(pause);  // until the whole stage is loaded
  if (!IsGroundOrGirderNear(place)) co_return;
  while (IsGroundOrGirderNear(place)) co_await Seconds(pause);
  lost();
}

}  // namespace quill

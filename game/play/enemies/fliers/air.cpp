#include "game/play/enemies/fliers/air.h"

#include <algorithm>
#include <cmath>

#include "engine/object/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "game/base/layer.h"
#include "game/play/level/level_progression.h"

namespace quill {

namespace {

// Around its body: wings beat, and guns kick. Where it is narrow, it makes do with less until it has left.
constexpr double mostSpare = 0.9, leastInFlight = 0.3;
constexpr double leastSpare = -0.15;  // whoever stands touches his floor
constexpr std::uint32_t inTheWay =
    Layer::allGround | Layers::Mask(Layer::Default) | Layers::Mask(Layer::Collectibles);

// A star is the player's.
bool IsInTheWay(const Collider* thing) {
  return !thing->IsTrigger() || thing->Object().Layer() == Layer::Collectibles;
}

}  // namespace

Airway Airway::Straight(Vec2 from, Vec2 to) {
  return {from, Lerp(from, to, 1.0 / 3), Lerp(from, to, 2.0 / 3), to};
}

Air::Air(const SceneObject& flier) : origin(flier.Position()) {
  for (const Collider* each : flier.GetAllInChildren<Collider>()) {
    if (!each->Enabled() || each->Object().Layer() == Layer::NoContact) continue;
    const Rect limb = each->Bounds();
    body.Include(limb.min - origin);
    body.Include(limb.max - origin);
  }
  constexpr double less = 0.3;
  for (spare = mostSpare; spare > leastSpare && !HasRoom(origin);) spare = std::max(leastSpare, spare - less);
}

Vec2 Air::IntoSight(Vec2 place) const {
  const LevelProgression* level = LevelProgression::Instance();
  const Stage* stage = level ? level->GetCurrentStage() : nullptr;
  if (!stage) return place;
  const Rect sight = stage->InSight();
  const Vec2 around{mostSpare, mostSpare}, lowest = sight.min - body.min + around,
                                           highest = sight.max - body.max - around;
  return {std::clamp(place.x, lowest.x, highest.x), std::clamp(place.y, lowest.y, highest.y)};
}

bool Air::IsOpen(const Airway& way) const {
  constexpr double step = 2;  // no body is smaller
  if (IntoSight(way.to) != way.to) return false;
  const double length =
      Distance(way.from, way.handle1) + Distance(way.handle1, way.handle2) + Distance(way.handle2, way.to);
  const int steps = static_cast<int>(std::ceil(length / step));
  for (int i = steps; i > 0; --i)  // most end in a wall
    if (!HasRoom(way.At(static_cast<double>(i) / steps))) return false;
  return true;
}

bool Air::HasRoom(Vec2 place) const {
  constexpr double near = 2;
  Collider* found[20];
  const double around = Distance(place, origin) < near ? spare : std::max(spare, leastInFlight);
  const Vec2 size = body.Size() + Vec2{around, around} * 2;
  return std::ranges::none_of(Physics::InBox(place + body.Center(), size, 0, found, {inTheWay}), IsInTheWay);
}

}  // namespace quill

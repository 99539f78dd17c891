#include "game/play/enemies/fliers/flight_space.h"

#include <algorithm>
#include <cmath>

#include "engine/object/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "game/base/layer.h"
#include "game/play/level/level_progression.h"

namespace quill {

namespace {

// Free space that a flier wants around its body, since wings beat and guns recoil. In a narrow place it
// accepts less until it has left.
constexpr double maxSpare = 0.9, minInFlight = 0.3;
constexpr double minSpare = -0.15;  // negative, because a standing flier touches the floor
constexpr std::uint32_t inTheWay =
    Layer::allGround | Layers::Mask(Layer::Default) | Layers::Mask(Layer::Collectibles);

// Collectibles count as obstacles, so that no flier hovers over a star.
bool IsInTheWay(const Collider* thing) {
  return !thing->IsTrigger() || thing->Object().Layer() == Layer::Collectibles;
}

}  // namespace

FlightPath FlightPath::Straight(Vec2 from, Vec2 to) {
  return {from, Lerp(from, to, 1.0 / 3), Lerp(from, to, 2.0 / 3), to};
}

FlightSpace::FlightSpace(const SceneObject& flier) : origin(flier.Position()) {
  for (const Collider* each : flier.GetAllInChildren<Collider>()) {
    if (!each->Enabled() || each->Object().Layer() == Layer::NoContact) continue;
    const Rect limb = each->Bounds();
    body.Include(limb.min - origin);
    body.Include(limb.max - origin);
  }
  constexpr double less = 0.3;
  for (spare = maxSpare; spare > minSpare && !HasRoom(origin);) spare = std::max(minSpare, spare - less);
}

Vec2 FlightSpace::ClampToView(Vec2 place) const {
  const LevelProgression* level = LevelProgression::Instance();
  const Stage* stage = level ? level->GetCurrentStage() : nullptr;
  if (!stage) return place;
  const Rect sight = stage->VisibleArea();
  const Vec2 around{maxSpare, maxSpare}, lowest = sight.min - body.min + around,
                                         highest = sight.max - body.max - around;
  return {std::clamp(place.x, lowest.x, highest.x), std::clamp(place.y, lowest.y, highest.y)};
}

bool FlightSpace::IsOpen(const FlightPath& path) const {
  constexpr double step = 2;  // smaller than any flier
  if (ClampToView(path.to) != path.to) return false;
  const double length = Distance(path.from, path.handle1) + Distance(path.handle1, path.handle2) +
                        Distance(path.handle2, path.to);
  const int steps = static_cast<int>(std::ceil(length / step));
  for (int i = steps; i > 0; --i)  // backwards, since most blocked paths are blocked at the end
    if (!HasRoom(path.PointAt(static_cast<double>(i) / steps))) return false;
  return true;
}

bool FlightSpace::HasRoom(Vec2 place) const {
  constexpr double near = 2;
  Collider* found[20];
  const double around = Distance(place, origin) < near ? spare : std::max(spare, minInFlight);
  const Vec2 size = body.Size() + Vec2{around, around} * 2;
  return std::ranges::none_of(Physics::InBox(place + body.Center(), size, 0, found, {inTheWay}), IsInTheWay);
}

}  // namespace quill

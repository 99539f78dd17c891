#include "game/play/enemies/lob.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

#include "engine/assets/assets.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/physics/queries.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/base/physics2d.h"
#include "game/play/player/player_dynamic_holder.h"

namespace quill {

namespace {

// Aiming point on the postman. Aimed at his chest, most arrows would hit his head and do double damage.
constexpr Vec2 belt{0, 1.8};
// Radius of arrows and other shots that aren't round. Only terrain counts as an obstacle for them.
constexpr double arrowRadius = 0.35;
constexpr std::uint32_t solid = Layers::Mask(Layer::Default) | Layers::Mask(Layer::enemy) |
                                Layers::Mask(Layer::walkingEnemy) | Layers::Mask(Layer::flyingEnemy);

}  // namespace

Lob Lob::AtPlayer(const TemplateName& shot, Vec2 from, double shortBy) {
  const SceneObject& kind = Assets::Template(shot)->Prototype();
  const auto* ball = kind.Get<CircleCollider>();
  Lob lob{from, from, kind.Get<Body>()->GravityScale(), ball ? ball->Radius() : arrowRadius};
  const PlayerDynamicHolder* player = PlayerDynamicHolder::Instance();
  if (!player) return lob;
  const Vec2 feet = player->Object().Position();
  const double offset = from.x - feet.x;
  if (shortBy == 0)
    lob.to = feet + belt;
  else if (ball || std::abs(offset) < 2 * shortBy)  // a short shot could roll into the postman or hit enemies
    lob.to = feet + Vec2{std::copysign(3, -offset), 8};
  else
    lob.to = feet + Vec2{std::copysign(shortBy, offset), 0};
  return lob;
}

double Lob::LaunchSpeedAlong(Vec2 line) const {
  const Vec2 offset = to - from;
  const double gravity = Physics::gravity.Length() * gravityScale;
  const double drop = offset.x * line.y / line.x - offset.y;  // how far the path falls below the line
  if (drop <= 0) return std::numeric_limits<double>::infinity();
  return std::abs(offset.x / line.Normalized().x) * std::sqrt(gravity / 2 / drop);
}

bool Lob::IsClear(Vec2 line, double maxSpeed, bool avoidsObjects) const {
  constexpr double clear = 0.6;  // safety margin above hills
  // Terrain this close to the target doesn't block the shot: `above` applies to roofs, `below` to the ground.
  constexpr double above = 2, below = 8;
  constexpr double beside = 10;  // distance from the shooter within which objects let its shots pass
  const double speed = LaunchSpeedAlong(line), offset = to.x - from.x;
  if (speed > maxSpeed || offset * line.x <= 0) return false;
  const Vec2 gravity = Physics::gravity * gravityScale;
  // Adding half a step of gravity matches the solver's discrete steps.
  const Vec2 velocity = line.Normalized() * speed + gravity * (Time::physicsStep / 2);
  std::array<Vec2, 25> path;
  Rect place{from, from};
  for (std::size_t i = 0; i < path.size(); ++i) {
    const double time = offset / velocity.x * static_cast<double>(i) / (path.size() - 1);
    path[i] = from + Physics2D::GetDisplacement(velocity, time, gravity);
    place.Include(path[i], radius + clear);
  }
  const std::uint32_t others = avoidsObjects && radius > arrowRadius ? solid : 0;
  const Physics::LineCastCache earth(place, {.layers = Layer::allGround, .triggers = false});
  const Physics::LineCastCache things(place, {.layers = others, .triggers = false});
  for (std::size_t i = 1; i < path.size(); ++i) {
    const Vec2 aside = (path[i] - path[i - 1]).Perpendicular().Normalized() * std::copysign(1, offset);
    const auto meets = [&](const Physics::LineCastCache& what, double off) {
      return what.Line(path[i - 1] + aside * off, path[i] + aside * off);
    };
    const double done = Distance(path[i - 1], from), left = Distance(path[i], to);
    if (left > above && meets(earth, radius)) return false;
    if (left > below && done > above && meets(earth, -radius - clear)) return false;
    if (Distance(path[i], from) > beside && (meets(things, radius) || meets(things, -radius))) return false;
  }
  return true;
}

}  // namespace quill

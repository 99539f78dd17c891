// What stands where. Every query sees objects as they are in the very call in which they were made or moved.
// Results go into the caller's buffer, nearest first, and the filled part of it comes back:
//
//   Collider* found[20];
//   for (Collider* each : Physics::InCircle(center, 7, found, {.triggers = false})) …
//
// Where the buffer is too small, the nearest are kept. Each collider is reported once.
#pragma once

#include <limits>
#include <span>
#include <vector>

#include "engine/data/vec2.h"
#include "engine/physics/collider.h"
#include "engine/physics/layers.h"

namespace quill::Physics {

struct Filter {
  std::uint32_t layers = Layers::DefaultQueryMask();
  bool triggers = true;
};

struct Hit {
  Collider* collider = nullptr;
  Vec2 point;           // where the surface is hit
  Vec2 normal;          // away from the surface
  Vec2 center;          // of the cast shape when it touches; the point itself for rays
  double distance = 0;  // from the start

  explicit operator bool() const { return collider; }
  SceneObject& Object() const { return collider->Object(); }
};

inline constexpr double endless = std::numeric_limits<double>::infinity();

std::span<Collider*> InCircle(Vec2 center, double radius, std::span<Collider*> buffer,
                              const Filter& filter = {});
std::span<Collider*> InBox(Vec2 center, Vec2 size, double degrees, std::span<Collider*> buffer,
                           const Filter& filter = {});
// In order of creation, without the collider's own body. Ground counts twice, by its skin and its core: so a
// stuck arrow knows that it still holds. A collider that is switched off finds nothing.
std::span<Collider*> Touching(const Collider& collider, std::span<Collider*> buffer,
                              const Filter& filter = {});

// The first alone, or nothing.
Collider* FirstAtPoint(Vec2 point, const Filter& filter = {});
Collider* FirstInCircle(Vec2 center, double radius, const Filter& filter = {});

// A ray that starts inside a collider hits it at distance 0.
Hit Ray(Vec2 from, Vec2 direction, double length = endless, const Filter& filter = {});
std::span<Hit> RayAll(Vec2 from, Vec2 direction, double length, std::span<Hit> buffer,
                      const Filter& filter = {});
Hit Line(Vec2 from, Vec2 to, const Filter& filter = {});
std::span<Hit> LineAll(Vec2 from, Vec2 to, std::span<Hit> buffer, const Filter& filter = {});
std::span<Hit> CastCircleAll(Vec2 from, double radius, Vec2 direction, double length, std::span<Hit> buffer,
                             const Filter& filter = {});
std::span<Hit> CastBoxAll(Vec2 from, Vec2 size, double degrees, Vec2 direction, double length,
                          std::span<Hit> buffer, const Filter& filter = {});

// For many short lines in one place, a burst's splinters for example: what stands there is looked up once, as
// the last step or query left it. To bring the solver up to date earlier would change in which order it
// works, and with that, by a hair, how things fall.
class Surroundings {
 public:
  explicit Surroundings(const Rect& place, const Filter& filter = {});
  Hit Line(Vec2 from, Vec2 to) const;  // as above, within the place

 private:
  struct Near {
    Rect box;
    int proxy;
  };
  Filter filter;
  std::vector<Near> near;
};

}  // namespace quill::Physics

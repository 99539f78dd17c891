// Spatial queries. They see every object at its current position, even if it was created or moved just before
// the call. Results are written to the caller's buffer, nearest first. The filled part is returned:
//
//   Collider* found[20];
//   for (Collider* each : Physics::InCircle(center, 7, found, {.triggers = false})) …
//
// If the buffer is too small, the nearest results are kept. Each collider is reported once.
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
  Vec2 point;           // on the surface that was hit
  Vec2 normal;          // points away from the surface
  Vec2 center;          // center of the cast shape at the hit; for rays the same as `point`
  double distance = 0;  // from the start of the cast

  explicit operator bool() const { return collider; }
  SceneObject& Object() const { return collider->Object(); }
};

inline constexpr double endless = std::numeric_limits<double>::infinity();

std::span<Collider*> InCircle(Vec2 center, double radius, std::span<Collider*> buffer,
                              const Filter& filter = {});
std::span<Collider*> InBox(Vec2 center, Vec2 size, double degrees, std::span<Collider*> buffer,
                           const Filter& filter = {});
// The colliders that overlap this one, in order of creation, without those of its own body. Ground counts
// twice, for its skin and its core. A stuck arrow relies on that to detect whether it still holds. A disabled
// collider finds nothing.
std::span<Collider*> Overlapping(const Collider& collider, std::span<Collider*> buffer,
                                 const Filter& filter = {});

// The nearest result, or null.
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

// Speeds up many short line casts in one area, such as for the splinters of an explosion: nearby colliders
// are collected once, as the last step or query left them. It doesn't sync the solver first, because that
// would change the order in which the solver works and, very slightly, how things fall.
class LineCastCache {
 public:
  explicit LineCastCache(const Rect& place, const Filter& filter = {});
  Hit Line(Vec2 from, Vec2 to) const;  // like `Physics::Line`, but only within the area

 private:
  struct Near {
    Rect box;
    int proxy;
  };
  Filter filter;
  std::vector<Near> near;
};

}  // namespace quill::Physics

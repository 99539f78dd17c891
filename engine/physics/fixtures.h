// Conversions between the physics library's types and the engine's. Only files in engine/physics include
// this, so that the library can be replaced.
#pragma once

#include <box2d/box2d.h>

#include <cstdint>

#include "engine/data/vec2.h"

namespace quill {

class Body;
class Collider;

inline b2Vec2 ToSolver(Vec2 v) { return {static_cast<float>(v.x), static_cast<float>(v.y)}; }
inline Vec2 FromSolver(b2Vec2 v) { return {v.x, v.y}; }

// Properties of a fixture that contact callbacks need quickly. They are stored in the library's own filter
// bits, which are unused because the engine has its own layers and collision matrix.
enum FixtureFlag : std::uint16_t {
  isTrigger = 1 << 0,
  isSolidOnly = 1 << 1,    // ignored by queries and triggers
  isQueriesOnly = 1 << 2,  // ignored by solid contacts
  isPosed = 1 << 3,        // pushes others, but can't be pushed
  isWalker = 1 << 4,
  ignoresSome = 1 << 5,
  isPlatform = 1 << 6,
  ridesAlong = isPosed | isPlatform,
};
inline int LayerOf(const b2Fixture& fixture) { return fixture.GetFilterData().categoryBits; }
inline bool Has(const b2Fixture& fixture, unsigned flags) { return fixture.GetFilterData().maskBits & flags; }
inline Collider& ColliderOf(b2Fixture& fixture) {
  return *reinterpret_cast<Collider*>(fixture.GetUserData().pointer);
}
inline Body* BodyOf(b2Body& solid) { return reinterpret_cast<Body*>(solid.GetUserData().pointer); }

}  // namespace quill

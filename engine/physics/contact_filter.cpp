#include "engine/physics/contact_filter.h"

#include <cmath>

#include "engine/physics/layers.h"
#include "engine/physics/solver.h"

namespace quill {

namespace {

constexpr float pushFromSpeed = 2;  // units per second

// True for a sleeping dynamic body. Animated limbs don't collide with such a body, so they don't wake it.
// Once the body moves, the solver calls the filter again.
bool IsAsleep(b2Fixture& fixture) {
  const b2Body& solid = *fixture.GetBody();
  return solid.GetType() == b2_dynamicBody && !solid.IsAwake();
}

// True if one body follows the other, as a limb follows its character, or if both follow the same object.
// Such bodies don't push each other.
bool AreLinkedByHierarchy(b2Fixture& a, b2Fixture& b) {
  if (!Has(a, ridesAlong) && !Has(b, ridesAlong)) return false;
  const Body *bodyA = BodyOf(*a.GetBody()), *bodyB = BodyOf(*b.GetBody());
  return bodyA && bodyB &&
         (bodyA->Object().IsSelfOrDescendantOf(bodyB->Object()) ||
          bodyB->Object().IsSelfOrDescendantOf(bodyA->Object()) ||
          (Has(a, ridesAlong) && Has(b, ridesAlong) && &bodyA->Object().Root() == &bodyB->Object().Root()));
}

class TouchFilter : public b2ContactFilter {
  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override {
    const unsigned either = a->GetFilterData().maskBits | b->GetFilterData().maskBits;
    if (either & (isTrigger | isQueriesOnly)) return false;
    if (!Layers::Touch(LayerOf(*a), LayerOf(*b))) return false;
    if (!(either & (ignoresSome | ridesAlong))) return true;
    if ((Has(*a, isPosed) && IsAsleep(*b)) || (Has(*b, isPosed) && IsAsleep(*a))) return false;
    if (Has(*a, ignoresSome) && Has(*b, ignoresSome) && ColliderOf(*a).Ignores(ColliderOf(*b))) return false;
    return !AreLinkedByHierarchy(*a, *b);
  }
};

bool IsSlow(const b2Fixture& fixture) {
  return fixture.GetBody()->GetLinearVelocity().LengthSquared() < pushFromSpeed * pushFromSpeed;
}

// True if the limb reports the contact without pushing. The limbs of a living character only push bodies that
// already move fast, not things that stand still or lean on the character.
bool TouchesWithoutPushing(const b2Fixture& limb, const b2Fixture& other) {
  return Has(limb, isPosed) &&
         (Has(other, isPosed) || other.GetBody()->GetType() != b2_dynamicBody || IsSlow(other));
}

// True if the walker only touches the side of an obstacle no higher than its step. Such contacts are ignored:
// the walker would stumble where planks meet or where the ground has a dent.
bool IsLowObstacleFor(const b2Contact& contact, b2Fixture& walker) {
  b2WorldManifold manifold;
  contact.GetWorldManifold(&manifold);
  if (std::abs(manifold.normal.x) < std::abs(manifold.normal.y)) return false;
  b2AABB bounds;
  walker.GetShape()->ComputeAABB(&bounds, walker.GetBody()->GetTransform(), 0);
  const double top = bounds.lowerBound.y + BodyOf(*walker.GetBody())->StepHeight();
  for (int i = 0; i < contact.GetManifold()->pointCount; ++i)
    if (manifold.points[i].y > top) return false;
  return true;
}

}  // namespace

void ContactFilter::Install(b2World& world) {
  static TouchFilter filter;
  world.SetContactFilter(&filter);
}

void ContactFilter::DisableIfNoPush(b2Contact& contact) {
  const b2Fixture &a = *contact.GetFixtureA(), &b = *contact.GetFixtureB();
  if (!Has(a, isPosed | isWalker) && !Has(b, isPosed | isWalker)) return;
  if (TouchesWithoutPushing(a, b) || TouchesWithoutPushing(b, a)) return contact.SetEnabled(false);
  for (b2Fixture* each : {contact.GetFixtureA(), contact.GetFixtureB()}) {
    if (!Has(*each, isWalker)) continue;
    if (IsLowObstacleFor(contact, *each)) return contact.SetEnabled(false);
    // Ignore the ground's friction: on rough ground the walker would topple over its own feet.
    contact.SetFriction(each->GetFriction());
  }
}

}  // namespace quill

// Most machines have one weak spot. Only hits and blasts close to it do damage. Nukes do damage anywhere.
#pragma once

#include "engine/physics/collider.h"
#include "game/play/hits/damage_args.h"

namespace quill {

// Distance between the spot's surface and the center of a blast or the surface of a cannonball.
inline double DistanceToSpot(const Collider& spot, const DamageArgs& hit) {
  constexpr double ballRadius = 0.75;
  const double distance = Distance(spot.ClosestPoint(hit.From), hit.From);
  return hit.Type == KillerType::CannonBall ? distance - ballRadius : distance;
}

inline bool ReachesSpot(const Collider& spot, const DamageArgs& hit) {
  constexpr double reach = 1.2;
  return hit.Type == KillerType::Nuke || DistanceToSpot(spot, hit) < reach;
}

// If the explosion of a volcanic shard reaches the spot, removes all volcanic shards that are still flying.
void RemoveFlyingShardsIfOneHit(const Collider& spot, const DamageArgs& hit);

}  // namespace quill

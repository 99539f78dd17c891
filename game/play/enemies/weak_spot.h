// Most machines have one weak spot. Only hits and blasts close to it do damage. Nukes do damage anywhere.
#pragma once

#include "engine/physics/collider.h"
#include "game/play/hits/damage_args.h"

namespace quill {

inline bool ReachesSpot(const Collider& spot, const DamageArgs& hit) {
  constexpr double reach = 1.2;  // largest distance between the spot's surface and a blast that damages it
  constexpr double ballRadius = 0.75;  // distance of a cannonball's center from the surface that it hits
  const double farthest = hit.Type == KillerType::CannonBall ? reach + ballRadius : reach;
  return hit.Type == KillerType::Nuke || Distance(spot.ClosestPoint(hit.From), hit.From) < farthest;
}

// If the explosion of a volcanic shard reaches the spot, removes all volcanic shards that are still flying.
void RemoveFlyingShardsIfOneHit(const Collider& spot, const DamageArgs& hit);

}  // namespace quill

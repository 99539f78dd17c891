// Most machines are hurt at one place only: by what strikes or bursts there, and by a nuke wherever it falls.
#pragma once

#include "engine/physics/collider.h"
#include "game/play/hits/damage_args.h"

namespace quill {

inline bool ReachesSpot(const Collider& spot, const DamageArgs& hit) {
  constexpr double reach = 1.2;        // of a blast on its skin
  constexpr double ballRadius = 0.75;  // a ball's middle never gets nearer
  const double farthest = hit.Type == KillerType::CannonBall ? reach + ballRadius : reach;
  return hit.Type == KillerType::Nuke || Distance(spot.ClosestPoint(hit.From), hit.From) < farthest;
}

// What only breaks stone, there, also clears the volcano's shards out of the air.
void ClearVolcanicShards(const Collider& spot, const DamageArgs& hit);

}  // namespace quill

#include "game/play/enemies/weak_spot.h"

#include "engine/object/world.h"
#include "game/play/shots/projectile.h"

namespace quill {

void RemoveFlyingShardsIfOneHit(const Collider& spot, const DamageArgs& hit) {
  if (!hit.Blast || hit.Blast->Type != DestructionType::StoneOnly || !ReachesSpot(spot, hit)) return;
  for (Projectile* each : World::FindAll<Projectile>())
    if (each->Object().name.starts_with("VolcanicShard")) each->End();
}

}  // namespace quill

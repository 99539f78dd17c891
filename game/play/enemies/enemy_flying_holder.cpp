#include "game/play/enemies/enemy_flying_holder.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/play/enemies/roles.h"
#include "game/play/player/balance.h"

namespace quill {

COMPONENT(EnemyFlyingHolder);

void EnemyFlyingHolder::OnStart() {
  rb = Get<Body>();
  coll = Get<BoxCollider>();
}

void EnemyFlyingHolder::OnFrame() {
  if (phxDisabled || !rb || !Balance::HasToppled(*rb)) return;
  if (auto* enemy = GetInChildren<IFLyingEnemy>()) enemy->JumpInAir();
  DestroyPhysicsComponents();
}

void EnemyFlyingHolder::DestroyPhysicsComponents() {
  phxDisabled = true;
  if (coll) coll->Destroy();
  if (rb) rb->Destroy();
}

void EnemyFlyingHolder::IgnoreCollisionWith(Collider& other) {
  if (coll) coll->Ignore(other);
}

}  // namespace quill

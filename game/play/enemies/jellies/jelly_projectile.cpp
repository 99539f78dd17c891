#include "game/play/enemies/jellies/jelly_projectile.h"

#include "engine/object/fields.h"
#include "engine/physics/collider.h"

namespace quill {

COMPONENT(JellyProjectile);

void JellyProjectile::Describe(Type<JellyProjectile>& type) {
  type.InheritFrom<EnemyFireball>();
  type.AddFields<&JellyProjectile::type>();
}

void JellyProjectile::GetEffects(SceneObject& other) {
  EnemyFireball::GetEffects(other);
  if (const auto* surface = other.Get<Collider>()) JellyStain::Leave(type, *surface, Object().Position(), 1);
}

}  // namespace quill

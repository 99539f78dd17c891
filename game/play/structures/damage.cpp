#include "game/play/structures/damage.h"

#include "engine/object/fields.h"
#include "engine/terrain/destructible_sprite.h"
#include "game/play/structures/explodable.h"

namespace quill {

COMPONENT(Damage);

void Damage::Describe(Type<Damage>& type) { type.Field("value", &Damage::value); }

void Damage::OnFrame() {
  const auto* damageCounter = Get<DestructibleSprite>();
  auto* explodable = Get<Explodable>();
  if (damageCounter && explodable && damageCounter->AccumulatedDamage() > value)
    explodable->Explode(false, ScorchType::Fire, false, false);
}

}  // namespace quill

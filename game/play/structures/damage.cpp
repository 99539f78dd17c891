#include "game/play/structures/damage.h"

#include "engine/object/fields.h"
#include "engine/terrain/destructible_sprite.h"
#include "game/play/structures/explodable.h"

namespace quill {

COMPONENT(Damage);

void Damage::Describe(Type<Damage>& type) { type.AddFields<&Damage::value>(); }

void Damage::OnCreate() {
  Get<DestructibleSprite>()->modified.Add(this, [this](Rect) { ShatterIfTooMuchIsCut(); });
}

void Damage::ShatterIfTooMuchIsCut() const {
  if (Get<DestructibleSprite>()->Pixels().CountLost() > value)
    Get<Explodable>()->Explode(false, ScorchType::Fire, false, false);
}

}  // namespace quill

#include "game/play/structures/glass_barricade.h"

#include "game/play/structures/explodable.h"

namespace quill {

COMPONENT(GlassBarricade);

void GlassBarricade::CheckDamage(Vec2, double) {
  if (ReceivedDamage() > MaxLifePoints()) Shatter();
}

void GlassBarricade::Shatter() const { explodable->Explode(false, ScorchType::Smoke, false, false); }

}  // namespace quill

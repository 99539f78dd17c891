#include "game/play/structures/metal_barricade.h"

#include "engine/object/fields.h"

namespace quill {

COMPONENT(MetalBarricade);
COMPONENT(MetalDestructible);

void MetalBarricade::Describe(Type<MetalBarricade>& type) {
  type.Fields<&MetalBarricade::ignoreDamageFromCollisions, &MetalBarricade::hasSubshatterStep>();
}

void MetalDestructible::OnContact(const Contact& contact) {
  constexpr double hardKnock = 3;
  if (contact.speed > hardKnock) knocks.Show(Object(), contact, Knocks::Answer::Sparks);
}

}  // namespace quill

#include "game/play/effects/ground_dust.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"

namespace quill {

COMPONENT(GroundDust);

void GroundDust::Describe(Type<GroundDust>& type) { type.AddFields<&GroundDust::particle>(); }

void GroundDust::OnStart() { Assets::Template(particle); }  // loads it before the first hit

}  // namespace quill

#include "game/play/level/preload_template.h"

#include "engine/assets/assets.h"
#include "engine/render/soft_sprite.h"
#include "engine/render/sprite.h"
#include "engine/render/sprite_pixels.h"

namespace quill {

bool PreloadTemplate(const TemplateName& name) {
  const Template* read = Assets::Template(name);
  if (!read) return false;
  Sprites::Preload(read->Prototype());
  for (const SoftSprite* each : read->Prototype().GetAllInChildren<SoftSprite>(true)) AlphaOf(*each->sprite);
  return true;
}

}  // namespace quill

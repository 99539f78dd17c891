#include "game/play/view/season_look.h"

#include <fmt/format.h>

#include "engine/render/sprite.h"

namespace quill {

void PutOnSeasonLook(int season) {
  Sprites::Dress("ground/season-1", fmt::format("ground/season-{}", season));
  for (const char* sheet : {"objects/wood", "objects/stone", "objects/decor"})
    Sprites::Dress(sheet, season == 1 ? sheet : fmt::format("{}-{}", sheet, season));
}

}  // namespace quill

#include "game/play/view/season_look.h"

#include <fmt/format.h>

#include "engine/render/sprite.h"

namespace quill {

void ApplySeasonLook(int season) {
  Sprites::Reskin("ground/season-1", fmt::format("ground/season-{}", season));
  for (const char* sheet :
       {"objects/wood", "objects/stone", "objects/decor", "enemies/Archer", "enemies/BatteringRam",
        "enemies/Cannoneer", "enemies/Crossbowman", "enemies/FlyingGunner", "enemies/FlyingMachine",
        "enemies/Mortar", "enemies/Swordsman", "enemies/ZombieFlyer", "screens/results"})
    Sprites::Reskin(sheet, season == 1 ? sheet : fmt::format("{}-{}", sheet, season));
}

}  // namespace quill

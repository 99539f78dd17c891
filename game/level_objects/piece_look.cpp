#include "game/level_objects/piece_look.h"

#include <cmath>

#include "engine/object/fields.h"
#include "engine/physics/queries.h"
#include "engine/render/sprite_renderer.h"
#include "game/level_objects/stone_barricade.h"
#include "game/levels/level_info.h"

namespace quill {

COMPONENT(PieceLook);

void PieceLook::Describe(Type<PieceLook>& type) {
  type.Field("sprites", &PieceLook::sprites);
  type.Field("damagedSprites", &PieceLook::damagedSprites);
  type.Field("moss", &PieceLook::moss);
}

void PieceLook::OnStart() {
  auto* picture = Get<SpriteRenderer>();
  if (picture && !sprites.empty()) {
    const Vec2 place = Object().Position();
    const auto mixed = static_cast<std::size_t>(std::abs(std::lround(place.x * 3 + place.y * 5)) / 2);
    const std::size_t number = mixed % sprites.size();
    picture->sprite = sprites[number];
    auto* stone = Get<StoneBarricade>();
    if (stone && number < damagedSprites.size()) stone->damagedSprites = {damagedSprites[number]};
  }
  if (moss) moss->SetActive(LevelInfo::Level <= LevelInfo::levelsInSeason && IsTopStone());
}

bool PieceLook::IsTopStone() const {
  constexpr double above = 0.5;
  const Rect box = Get<Collider>()->Bounds();
  const Collider* next = Physics::FirstAtPoint({box.Center().x, box.max.y + above}, {.triggers = false});
  return !next || next->Object().tag != "Stone";
}

}  // namespace quill

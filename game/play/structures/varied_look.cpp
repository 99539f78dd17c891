#include "game/play/structures/varied_look.h"

#include <cmath>

#include "engine/object/fields.h"
#include "engine/physics/queries.h"
#include "engine/render/sprite_renderer.h"
#include "game/base/tags.h"
#include "game/play/structures/stone_barricade.h"
#include "game/profile/progress/played_level.h"

namespace quill {

COMPONENT(VariedLook);

namespace {

std::uint32_t HashPosition(Vec2 place) {
  auto mixed = static_cast<std::uint32_t>(std::lround(place.x * 4) * 7919 + std::lround(place.y * 4));
  for (int i = 0; i < 2; ++i) mixed = (mixed ^ (mixed >> 15)) * 0x2c1b3c6du;
  return mixed >> 8;
}

}  // namespace

void VariedLook::Describe(Type<VariedLook>& type) {
  type.AddFields<&VariedLook::sprites, &VariedLook::damagedSprites, &VariedLook::moss>();
}

void VariedLook::OnStart() {
  auto* picture = Get<SpriteRenderer>();
  if (picture && !sprites.empty()) {
    const std::size_t number = HashPosition(Object().Position()) % sprites.size();
    picture->sprite = sprites[number];
    auto* stone = Get<StoneBarricade>();
    if (stone && number < damagedSprites.size()) stone->damagedSprites = {damagedSprites[number]};
  }
  if (moss) moss->SetActive(PlayedLevel::Current().Season() == 1 && IsTopStone());
}

bool VariedLook::IsTopStone() const {
  constexpr double above = 0.5;
  const Rect box = Get<Collider>()->Bounds();
  const Collider* next = Physics::FirstAtPoint({box.Center().x, box.max.y + above}, {.triggers = false});
  return !next || next->Object().tag != Tags::Stone;
}

}  // namespace quill

// A bundle of everything the player receives or pays in one step. See `PlayerProgress::Give`.
#pragma once

#include <cstdint>
#include <variant>
#include <vector>

#include "game/profile/catalogue/game_item.h"

namespace quill {

using AnyItem = std::variant<Weapon*, Armor*, Skill*, Pet*>;

inline GameItem& ItemOf(const AnyItem& item) {
  return std::visit([](auto* each) -> GameItem& { return *each; }, item);
}

struct SpareShots {
  Weapon* weapon = nullptr;
  int amount = 0;
};

struct Grant {
  std::int64_t gold = 0, gems = 0;  // negative: a price to pay
  int mana = 0;
  std::vector<SpareShots> shots;  // spare shots, used after a weapon's regular load
  std::vector<AnyItem> items;
  std::vector<AnyItem> unlocked;  // become available in the shop
  // Equips the new weapons, skills and pets. If all slots are taken, the last one is replaced.
  bool equips = false;
  bool replacesArmor = false;  // with `equips`: also replaces armor if its slot is taken
  bool noAds = false;
};

}  // namespace quill

// What the player is given or pays, of all kinds at once; PlayerProgress::Give.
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
  std::int64_t gold = 0, gems = 0;  // below 0: the price
  int mana = 0;
  std::vector<SpareShots> shots;  // beyond the full load
  std::vector<AnyItem> items;
  std::vector<AnyItem> unlocked;  // may be bought from now on
  bool equips = false;            // at once; weapons and skills take the last place if all are taken
  bool dresses = false;           // equips, in the place of the armour that he wears
  bool noAds = false;
};

}  // namespace quill

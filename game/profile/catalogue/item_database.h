// The item catalogue, one table per kind of item. Prices may change while the game runs, but items are never
// added or removed.
#pragma once

#include <algorithm>
#include <forward_list>
#include <vector>

#include "game/profile/catalogue/game_item.h"

namespace quill {

template <class Item>
class ItemDatabase {
 public:
  ItemDatabase() = default;
  explicit ItemDatabase(std::vector<Item> items) : Items(std::move(items)) {}

  // Returns the first item with this id. Never null: for an unknown id it returns a new, empty item that
  // isn't in `Items`.
  Item* ItemById(int id) {
    for (Item& each : Items)
      if (each.id == id) return &each;
    return &itemsForUnknownIds.emplace_front();
  }

  // The first item whose member `field` equals `value`, or null.
  Item* Find(auto field, const auto& value) {
    const auto found = std::ranges::find_if(Items, [&](const Item& each) { return each.*field == value; });
    return found == Items.end() ? nullptr : &*found;
  }

  std::vector<Item> Items;

 private:
  std::forward_list<Item> itemsForUnknownIds;
};

using WeaponsManager = ItemDatabase<Weapon>;
using ArmorsManager = ItemDatabase<Armor>;
using SkillManager = ItemDatabase<Skill>;
using PetsManager = ItemDatabase<Pet>;

}  // namespace quill

// The catalogue: one table for each kind of item. Prices may change while the game runs, the lists do not.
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

  // The first item with that number. For an unknown one a new, nameless item that belongs to no list.
  Item* ItemById(int id) {
    for (Item& each : Items)
      if (each.id == id) return &each;
    return &unknown.emplace_front();
  }

  // The first that has this value in that field, if any has.
  Item* Find(auto field, const auto& value) {
    const auto found = std::ranges::find_if(Items, [&](const Item& each) { return each.*field == value; });
    return found == Items.end() ? nullptr : &*found;
  }

  std::vector<Item> Items;

 private:
  std::forward_list<Item> unknown;
};

using WeaponsManager = ItemDatabase<Weapon>;
using ArmorsManager = ItemDatabase<Armor>;
using SkillManager = ItemDatabase<Skill>;
using PetsManager = ItemDatabase<Pet>;

}  // namespace quill

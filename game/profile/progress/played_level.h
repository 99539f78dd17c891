// Identifies what is being played: a level on an island, a room of the tower, or a trial of an item from the
// shop.
#pragma once

#include <string>

#include "game/profile/progress/grant.h"

namespace quill {

struct PlayedLevel {
  enum class Kind { Island, Tower, Trial };  // `Island` and `Tower` are saved by number

  Kind kind = Kind::Island;
  int number = 0;    // from 1; 0 is the test range, or no level
  AnyItem tried;     // the item on trial
  std::string name;  // the level's name, if it isn't derived from the number

  static PlayedLevel TutorialLevel() { return {.number = 1}; }
  static PlayedLevel Trial(const AnyItem& item);
  static PlayedLevel FromName(const std::string& name);  // accepts "12", "Tower_3" or any other level's name

  // Outside levels, returns a default `PlayedLevel`.
  static const PlayedLevel& Current() { return current; }
  // Only `ScenesLoader` may call this, during the scene change.
  static void Begin(const PlayedLevel& next) { current = next; }

  bool IsIsland() const { return kind == Kind::Island; }
  bool IsTower() const { return kind == Kind::Tower; }
  bool IsTrial() const { return kind == Kind::Trial; }
  bool IsTutorialLevel() const { return IsIsland() && number == 1; }
  bool HasBoss() const { return IsIsland() && number > 0 && number % 10 == 0; }
  int Season() const;                        // from 1; the tower and trials count as season 1
  int ShotsFor(const Weapon& weapon) const;  // a weapon's ammunition at the start of the level

  // The item on trial, or null. A weapon on trial has unlimited shots and is the only one.
  Weapon* WeaponOnTrial() const { return ItemOnTrial<Weapon>(); }
  Skill* SkillOnTrial() const { return ItemOnTrial<Skill>(); }

  std::string Name() const;      // name of the level's file, without the prefix "Level_"
  std::string FileName() const;  // without ".json"
  bool Exists() const;

 private:
  template <class Item>
  Item* ItemOnTrial() const {
    Item* const* item = std::get_if<Item*>(&tried);
    return item ? *item : nullptr;
  }

  static PlayedLevel current;
};

inline PlayedLevel PlayedLevel::current;

}  // namespace quill

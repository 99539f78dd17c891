// What is played: a level of the islands, a room of the tower, or a trial of something from the shop.
#pragma once

#include <string>

#include "game/profile/progress/grant.h"

namespace quill {

struct Played {
  enum class Kind { Island, Tower, Trial };  // the save knows the first two by their numbers

  Kind kind = Kind::Island;
  int number = 0;    // from 1; 0 is the test range, or no level at all
  AnyItem tried;     // in a trial
  std::string name;  // where the number doesn't tell it

  static Played FirstLesson() { return {.number = 1}; }
  static Played Trial(const AnyItem& item);
  static Played Named(const std::string& name);  // "12", "Tower_3", or any other level's

  static const Played& Now() { return now; }             // outside levels it is none
  static void Begin(const Played& next) { now = next; }  // ScenesLoader calls it as the scene changes

  bool IsIsland() const { return kind == Kind::Island; }
  bool IsTower() const { return kind == Kind::Tower; }
  bool IsTrial() const { return kind == Kind::Trial; }
  bool IsFirstLesson() const { return IsIsland() && number == 1; }
  bool HasBoss() const { return IsIsland() && number > 0 && number % 10 == 0; }
  int Season() const;                        // from 1; the tower and the trials belong to the first
  int ShotsFor(const Weapon& weapon) const;  // with which it begins

  // Weapons are tried one at a time, and with no end of shots.
  Weapon* TriedWeapon() const { return Tried<Weapon>(); }
  Skill* TriedSkill() const { return Tried<Skill>(); }

  std::string Name() const;     // of the level's file, without "Level_"
  std::string Address() const;  // with it
  bool Exists() const;

 private:
  template <class Item>
  Item* Tried() const {
    Item* const* item = std::get_if<Item*>(&tried);
    return item ? *item : nullptr;
  }

  static Played now;
};

inline Played Played::now;

}  // namespace quill

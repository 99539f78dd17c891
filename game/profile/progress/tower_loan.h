// What a room of the tower lends the postman: one weapon, and a few bullets.
#pragma once

#include "game/profile/progress/player_progress.h"

namespace quill::TowerLoan {

inline Weapon* Launcher() {
  return PlayerProgress::Instance()->weaponsManager.Find(&Weapon::weaponType, "RicochetBazooka"_template);
}

inline int Bullets(int level) {
  const std::vector<TowerLevel>& rooms = PlayerProgress::Instance()->levelsDatabase.towerLevels;
  return level < std::ssize(rooms) ? rooms[level].AmmoLimit : 0;
}

}  // namespace quill::TowerLoan

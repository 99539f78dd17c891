// The tower doesn't use the player's weapons: each room lends one weapon with a few bullets.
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

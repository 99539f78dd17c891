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

namespace quill {

// The shots with which such a level begins. Outside the tower, the pigeon carries a rocket more.
inline int FullLoad(const Weapon& weapon, const Played& level) {
  if (level.IsTower()) return TowerLoan::Bullets(level.number);
  const PlayerProgress* progress = PlayerProgress::Instance();
  return weapon.ShotsWith(progress ? progress->GetPet() : nullptr);
}

}  // namespace quill

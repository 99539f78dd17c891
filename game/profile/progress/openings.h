// The levels that unlock a part of the game when they are won for the first time.
#pragma once

#include <array>

#include "game/profile/catalogue/remote_data.h"

namespace quill::OpensAfter {

inline constexpr int shop = 3;     // winning this level frees the shopkeeper
inline constexpr int skills = 16;  // winning this level frees the mage, who sells skills

// The island with the tower: season 5, unless the remote configuration chooses 1 or 2.
inline int TowerSeason() { return RemoteData::PrincessSettings ? RemoteData::PrincessSettings->Season : 5; }
constexpr int TowerIn(int season) { return season == 1 ? 44 : season == 2 ? 84 : 226; }
inline int Tower() { return TowerIn(TowerSeason()); }

inline constexpr std::array all{shop, skills, TowerIn(1), TowerIn(2), TowerIn(5)};

}  // namespace quill::OpensAfter

// What the way over the islands opens for good, by the level that must be won.
#pragma once

#include <array>

#include "game/profile/catalogue/remote_data.h"

namespace quill::OpensAfter {

inline constexpr int shop = 3;     // its keeper is freed there
inline constexpr int skills = 16;  // and so is the mage, who sells them

// The tower stands on the island of one season; the makers may choose another.
inline int TowerSeason() { return RemoteData::PrincessSettings ? RemoteData::PrincessSettings->Season : 5; }
constexpr int TowerIn(int season) { return season == 1 ? 44 : season == 2 ? 84 : 226; }
inline int Tower() { return TowerIn(TowerSeason()); }

inline constexpr std::array all{shop, skills, TowerIn(1), TowerIn(2), TowerIn(5)};

}  // namespace quill::OpensAfter

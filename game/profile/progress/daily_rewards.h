// What the store keeps of the rewards for coming every day, and of the one for coming back.
#pragma once

#include "game/profile/save/storage.h"

namespace quill::DailyRewards {

inline constexpr Storage::Number nextDay{"DailyReward"};  // of the week, from 0
inline constexpr Storage::Number claims{"DailyOpened"};   // on the day of the last one
inline constexpr Storage::Number allClaims{"TotalDailyClaimed"};
inline constexpr Storage::Text lastClaim{"DailyRewardsTime"};           // its day
inline constexpr Storage::Flag hasReceivedForReturn{"rcvdReturnRwrd"};  // no second reminder is planned

}  // namespace quill::DailyRewards

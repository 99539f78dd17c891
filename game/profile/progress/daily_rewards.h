// Saved state of the daily rewards and of the reward for coming back after a break.
#pragma once

#include "game/profile/save/storage.h"

namespace quill::DailyRewards {

inline constexpr Storage::Number nextDay{"DailyReward"};  // index of the next reward, 0 to 6
// Number of rewards claimed on the day of `lastClaim`.
inline constexpr Storage::Number claims{"DailyOpened"};
inline constexpr Storage::Number allClaims{"TotalDailyClaimed"};
inline constexpr Storage::Text lastClaim{"DailyRewardsTime"};              // a date without time
inline constexpr Storage::Flag hasReceivedReturnReward{"rcvdReturnRwrd"};  // no more reminders are sent

}  // namespace quill::DailyRewards

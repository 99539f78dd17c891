// Hands the player what packs, offers and ads give, as their records tell it.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/profile/catalogue/reward_data.h"
#include "game/profile/progress/grant.h"

namespace quill::RewardsReceiver {

// With autoEquip, items go on at once where there is room. False when that key has had its rewards before.
bool Receive(const std::vector<RewardData>& rewards, bool autoEquip, const std::string& onlyOnceFor = {});

std::optional<AnyItem> FindItem(const std::string& name);

}  // namespace quill::RewardsReceiver

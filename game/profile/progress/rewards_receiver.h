// Gives the player the rewards of packs, offers and ads, which are described by `RewardData`.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/profile/catalogue/reward_data.h"
#include "game/profile/progress/grant.h"

namespace quill::RewardsReceiver {

// `autoEquip` equips the items if there are free slots. Returns false if rewards with the key `onlyOnceFor`
// were given before.
bool Receive(const std::vector<RewardData>& rewards, bool autoEquip, const std::string& onlyOnceFor = {});

std::optional<AnyItem> FindItem(const std::string& name);

}  // namespace quill::RewardsReceiver

#include "game/profile/progress/rewards_receiver.h"

#include "game/profile/progress/player_progress.h"

namespace quill {

std::optional<AnyItem> RewardsReceiver::FindItem(const std::string& name) {
  for (const AnyItem& each : PlayerProgress::Instance()->AllItems())
    if (ItemOf(each).name == name) return each;
  return {};
}

bool RewardsReceiver::Receive(const std::vector<RewardData>& rewards, bool autoEquip,
                              const std::string& onlyOnceFor) {
  Grant grant{.equips = autoEquip};
  for (const RewardData& each : rewards) {
    grant.gold += each.Gold.value_or(0);
    grant.gems += each.Crystals.value_or(0);
    grant.noAds |= each.NoAds;
    if (const auto item = FindItem(each.ItemName)) grant.items.push_back(*item);
  }
  return PlayerProgress::Instance()->Give(grant, onlyOnceFor);
}

}  // namespace quill

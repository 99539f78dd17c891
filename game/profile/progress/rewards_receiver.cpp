#include "game/profile/progress/rewards_receiver.h"

#include "game/profile/progress/player_progress.h"

namespace quill {

namespace {

template <class Item>
bool AddNamed(ItemDatabase<Item>& database, const std::string& name, std::vector<AnyItem>& items) {
  const auto found = std::find_if(database.Items.begin(), database.Items.end(),
                                  [&](const Item& each) { return each.name == name; });
  if (found == database.Items.end()) return false;
  items.push_back(&*found);
  return true;
}

}  // namespace

bool RewardsReceiver::Receive(const std::vector<RewardData>& rewards, bool autoEquip,
                              const std::string& onlyOnceFor) {
  PlayerProgress& progress = *PlayerProgress::Instance();
  Grant grant{.equips = autoEquip};
  for (const RewardData& each : rewards) {
    grant.gold += each.Gold.value_or(0);
    grant.gems += each.Crystals.value_or(0);
    grant.noAds |= each.NoAds;
    if (!each.ItemName.empty() && !AddNamed(progress.weaponsManager, each.ItemName, grant.items))
      AddNamed(progress.armorsManager, each.ItemName, grant.items);
  }
  return progress.Give(grant, onlyOnceFor);
}

}  // namespace quill

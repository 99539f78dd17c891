#include "game/profile/progress/rewards_receiver.h"

#include "game/profile/progress/player_progress.h"

namespace quill {

namespace {

template <class Item>
std::optional<AnyItem> FindIn(ItemDatabase<Item>& database, const std::string& name) {
  const auto found = std::find_if(database.Items.begin(), database.Items.end(),
                                  [&](const Item& each) { return each.name == name; });
  return found == database.Items.end() ? std::nullopt : std::optional<AnyItem>(&*found);
}

}  // namespace

std::optional<AnyItem> RewardsReceiver::FindItem(const std::string& name) {
  PlayerProgress& progress = *PlayerProgress::Instance();
  auto found = FindIn(progress.weaponsManager, name);
  if (!found) found = FindIn(progress.armorsManager, name);
  if (!found) found = FindIn(progress.skillsManager, name);
  return found ? found : FindIn(progress.petsManager, name);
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

#include "game/profile/catalogue/data_assets.h"

namespace quill {

RewardsManager ReadRewards() {
  RewardsManager rewards;
  const std::string file = "data/economy/rewards.json";
  if (const auto json = ReadJsonFile(AssetsFolder() / file)) {
    ReadContext context(file, nullptr);
    try {
      FieldTraits<RewardsManager>::Read(*json, rewards, context);
    } catch (const Json::exception& error) {
      context.Fail(error.what());
    }
  }
  rewards.levelRewards = ReadTable<LevelReward>("level_rewards");
  rewards.towerLevelRewards = ReadTable<LevelReward>("tower_level_rewards");
  return rewards;
}

}  // namespace quill

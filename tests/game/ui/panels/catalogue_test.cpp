// Checks what the rest of the game expects of the tables of items and rewards.
#include <gtest/gtest.h>

#include <set>

#include "game/profile/catalogue/data_assets.h"
#include "game/profile/progress/level_series.h"
#include "game/services/store/products.h"
#include "game/ui/panels/localizations.h"

namespace quill {

namespace {

struct Catalogue {
  WeaponsManager weapons{ReadTable<Weapon>("weapons")};
  ArmorsManager armours{ReadTable<Armor>("armours")};
  SkillManager skills{ReadTable<Skill>("skills")};
  PetsManager pets{ReadTable<Pet>("pets")};
  RewardsManager rewards = ReadRewards();
  std::vector<TowerLevel> tower = ReadTable<TowerLevel>("tower_levels");

  const Weapon& Named(const std::string& name) const {
    for (const Weapon& each : weapons.Items)
      if (each.name == name) return each;
    throw std::out_of_range(name);
  }
};

const Catalogue& Get() {
  static const Catalogue catalogue;
  return catalogue;
}

std::string ToLowerCase(std::string text) {
  std::transform(text.begin(), text.end(), text.begin(), ::tolower);
  return text;
}

template <class Item>
const Item& WithId(int id, const std::vector<Item>& items) {
  const auto found = std::ranges::find(items, id, &Item::id);
  return found == items.end() ? throw std::out_of_range(std::to_string(id)) : *found;
}

// The order of the rows is the order in the shop. A new row may stand anywhere, but all others keep their
// ids, because saves contain them.
template <class Item>
void ExpectCompleteItemsWithUniqueNames(const std::vector<Item>& items, std::set<std::string>& names) {
  std::set<int> ids;
  for (const Item& item : items) {
    SCOPED_TRACE(item.name);
    EXPECT_GE(item.id, 0);  // -1 means an empty place in the equipment
    EXPECT_TRUE(ids.insert(item.id).second) << "another item has the same id";
    EXPECT_TRUE(!item.name.empty() && item.name.find_first_of("&|") == std::string::npos);
    EXPECT_TRUE(names.insert(ToLowerCase(item.name)).second);
    EXPECT_FALSE(item.imageRef.empty());
    EXPECT_TRUE(Localizations::GetOutfitTranslation(item.name));
    EXPECT_TRUE(item.price > 0 || item.id == 0);
    EXPECT_FALSE(item.isPremiumItem && item.unlockPrice == 0);
  }
}

}  // namespace

TEST(Catalogue, TablesLoadWithoutErrors) {
  const int errors = Log::ErrorCount();
  const Catalogue fresh;
  EXPECT_EQ(Log::ErrorCount(), errors);
}

TEST(Catalogue, ItemsAreCompleteAndUnique) {
  Localizations::ProcessTranslationLoad(LanguageCode::en_US);
  std::set<std::string> names;
  ExpectCompleteItemsWithUniqueNames(Get().weapons.Items, names);
  ExpectCompleteItemsWithUniqueNames(Get().armours.Items, names);
  ExpectCompleteItemsWithUniqueNames(Get().skills.Items, names);
  ExpectCompleteItemsWithUniqueNames(Get().pets.Items, names);

  std::set<TemplateName> weapons;
  for (const Weapon& each : Get().weapons.Items) weapons.insert(each.weaponType);
  EXPECT_EQ(weapons.size(), Get().weapons.Items.size());
  std::set<std::pair<std::string, ArmorType>> pieces;
  for (const Armor& each : Get().armours.Items) pieces.insert({each.armorSet, each.armorType});
  EXPECT_EQ(pieces.size(), Get().armours.Items.size());
  std::set<SkillType> skills;
  for (const Skill& each : Get().skills.Items) skills.insert(each.skillType);
  EXPECT_EQ(skills.size(), NamesOf(SkillType{}).size());
  std::set<TemplateName> pets;
  for (const Pet& each : Get().pets.Items) pets.insert(each.petType);
  EXPECT_EQ(pets.size(), Get().pets.Items.size());
}

TEST(Catalogue, WeaponsHaveThePropertiesThatCodeReliesOn) {
  EXPECT_EQ(Get().weapons.Items[0].weaponType, "BasicBazooka"_template);
  EXPECT_EQ(WithId(23, Get().weapons.Items).weaponType, "VolcanicBazooka"_template);
  EXPECT_EQ(Get().Named("Big Laser Gun").weaponType, "BigLaserGun"_template);
  EXPECT_EQ(Get().Named("Cannon Bazooka").weaponType, "CannonBazooka"_template);
  EXPECT_EQ(Get().Named("Stone Cannon Bazooka").weaponType, "StoneCannonBazooka"_template);
  EXPECT_EQ(Get().Named("Minigun").force, 0);  // a force would only apply to the first bullet

  std::set<std::string> projectiles;
  for (const Weapon& each : Get().weapons.Items) {
    SCOPED_TRACE(each.name);
    EXPECT_TRUE(projectiles.insert(each.projectileInPool).second);  // packs identify weapons by their shots
    EXPECT_EQ(each.projectileInPool == "RegularRocket"_template, each.id == 0);
    // The ammunition gauge has seven marks. A pet can add one shot to the basic bazooka, whose id is 0.
    EXPECT_TRUE(each.maxAmmo >= 1 && each.maxAmmo <= (each.id == 0 ? 6 : 7));
    // Members pay half of a shot's price, and that must not be 0.
    EXPECT_TRUE(each.projectileCostGold || each.projectilePriceInGame >= 2);
    // Special weapons come from chests and packs. Unlocking any other must cost something.
    EXPECT_EQ(each.isSpecial, each.id > 0 && each.unlockPrice == 0);
    EXPECT_TRUE(each.id == 0 || !each.trialLevel.empty());
    EXPECT_LE(each.projectileIconScale, 1);  // a larger icon wouldn't fit
  }
  // The trials of these weapons show a good first shot (`AimGuide`). Its angle only fits this force.
  for (const char* name : {"Controllable Rocket Bazooka", "Smart Bazooka", "Digging Bazooka",
                           "Warrior Queen Cannon", "Sharkgun"})
    EXPECT_NEAR(Get().Named(name).forceMultiplyer, 1.025, 0.076) << name;
}

TEST(Catalogue, SpecialItemsAreWhereCodeExpectsThem) {
  EXPECT_EQ(WithId(53, Get().armours.Items).armorSet, "Praetorian");
  EXPECT_EQ(WithId(53, Get().armours.Items).armorType, ArmorType::Helmet);
  EXPECT_EQ(WithId(54, Get().armours.Items).armorSet, "Praetorian");
  EXPECT_EQ(WithId(54, Get().armours.Items).armorType, ArmorType::Armor);
  for (const Skill& each : Get().skills.Items) EXPECT_EQ(each.isSpecial, each.skillType == SkillType::Boost);
}

TEST(Catalogue, RewardTablesAreComplete) {
  const RewardsManager& rewards = Get().rewards;
  EXPECT_EQ(rewards.levelRewards.size(), LevelSeries::islands.length + 1);
  EXPECT_EQ(rewards.towerLevelRewards.size(), LevelSeries::tower.length + 1);
  EXPECT_EQ(Get().tower.size(), LevelSeries::tower.length + 1);
  for (std::size_t level = 1; level < Get().tower.size(); ++level)
    EXPECT_TRUE(Get().tower[level].AmmoLimit >= 4 && Get().tower[level].AmmoLimit <= 7) << level;
  EXPECT_EQ(rewards.supplyRewards.size(), 7);
  EXPECT_EQ(rewards.dailyRewards.size(), 6);
  EXPECT_EQ(rewards.beginnerChests2.size(), 10);
  ASSERT_EQ(rewards.socialMediaRewards.size(), NamesOf(SocialMediaType{}).size());
  for (std::size_t i = 0; i < rewards.socialMediaRewards.size(); ++i)
    EXPECT_EQ(static_cast<std::size_t>(rewards.socialMediaRewards[i].mediaType), i);

  ASSERT_EQ(rewards.adRewards.size(), 4);
  for (const AdRewardsCollection& list : rewards.adRewards) {
    // The last gift repeats forever, and the texts mention these amounts.
    EXPECT_NE(list.AdRewards.back().RewardType, RewardType::Set);
    for (const AdReward& each : list.AdRewards) {
      const int amount = each.RewardType == RewardType::Gold   ? 200
                         : each.RewardType == RewardType::Gems ? 5
                                                               : 0;
      EXPECT_EQ(each.Amount, amount);
    }
  }
}

// Finds typing errors, such as one zero too many.
TEST(Catalogue, PricesAndRewardsArePlausible) {
  int price = 0, last[2] = {};
  for (const Weapon& each : Get().weapons.Items) {
    if (each.isPremiumItem || each.isSpecial) continue;
    EXPECT_GE(each.price, std::exchange(price, each.price)) << each.name;
  }
  for (const Product& each : AllProducts())
    if (each.kind == ProductKind::Consumable && each.gems > 0)
      EXPECT_GE(each.gems, 80 * each.price) << each.id;
  for (const AdReward& each : Get().rewards.dailyRewards) {
    int& before = last[each.RewardType == RewardType::Gold];
    EXPECT_GT(each.Amount, std::exchange(before, each.Amount));
  }
  const auto& levels = Get().rewards.levelRewards;
  for (std::size_t level = 2; level < levels.size(); ++level)
    EXPECT_LE(levels[level].Star_3_reward, 3 * levels[level - 1].Star_3_reward) << level;
}

TEST(Catalogue, LevelChestsHaveValidPlacesAndContents) {
  const std::set<int> taken = {3, 5, 10, 16, 44, 84, 101, 104, 226};
  int last = 0;
  EXPECT_GE(Get().rewards.levelChests.size(), 4);
  for (const LevelChest& chest : Get().rewards.levelChests) {
    SCOPED_TRACE(chest.unlockAfterLevel);
    EXPECT_GT(chest.unlockAfterLevel, last);
    last = chest.unlockAfterLevel;
    EXPECT_TRUE(last % levelsInSeason != 0 && !taken.contains(last));
    EXPECT_GE(chest.Gold.x, std::max(chest.goldRandomStep, 1));  // an empty chest couldn't be closed
    // Body armor in a chest always comes with the Necromancer's helmet.
    if (chest.armorId >= 0) {
      EXPECT_EQ(WithId(chest.armorId, Get().armours.Items).armorSet, "Necromancer");
    }
    if (chest.weaponId >= 0) {
      EXPECT_TRUE(WithId(chest.weaponId, Get().weapons.Items).isSpecial);
    }
  }
}

TEST(Catalogue, RandomGoldOfChestsStaysWithinItsLimits) {
  ChestRewards chest;
  chest.goldRandomStep = 25;
  chest.helmetId = 7;
  std::set<int> drawn;
  for (int i = 0; i < 500; ++i) drawn.insert(chest.GetRandomGold());
  EXPECT_EQ(drawn, (std::set<int>{0, 25, 50, 75}));
  const ChestRewards doubled = chest.DoubleContents();
  EXPECT_TRUE(doubled.Gold.x == 20 && doubled.Gold.y == 200 && doubled.goldRandomStep == 0);
  EXPECT_EQ(doubled.helmetId, 7);
}

}  // namespace quill

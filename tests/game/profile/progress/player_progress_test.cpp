#include "game/profile/progress/player_progress.h"
#include "game/base/open_scene.h"

#include "engine/time/clock.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/played_level.h"
#include "tests/game/game_test.h"

namespace quill {

class PlayerProgressTest : public GameTest {
 protected:
  static constexpr std::int64_t second = Time::ticksPerSecond;
  static constexpr std::int64_t today = 638'000'000'000 * 1'000'000;

  // Starts the game again with the stored values.
  PlayerProgress& Open() {
    World::Reset();
    PlayerProgress& progress = Add<PlayerProgress>();
    progress.Init();
    return progress;
  }
  static void SetMana(int mana, int secondsAgo) {
    Time::SetLocalTicks(today);
    Storage::SetInt("CurrentMana", mana);
    Storage::SetString("LastManaTime", std::to_string(today - secondsAgo * second));
  }
};

TEST_F(PlayerProgressTest, NewPlayerOwnsOnlyTheBasicWeapon) {
  PlayerProgress& progress = Open();
  EXPECT_EQ(PlayerProgress::Instance(), &progress);
  EXPECT_TRUE(progress.IsInited());
  EXPECT_EQ(progress.Gold(), 0);
  ASSERT_TRUE(progress.EquippedWeapon(1));
  EXPECT_EQ(progress.EquippedWeapon(1)->weaponType, "BasicBazooka"_template);
  EXPECT_EQ(std::ranges::count_if(progress.AllItems(), PlayerProgress::Owns), 1);
  EXPECT_EQ(Storage::GetInt("Basic Bazooka"), 2147483647);
  EXPECT_EQ(progress.CurrentMana(), progress.MaxMana());
  EXPECT_FALSE(progress.TutorialPassed());
}

TEST_F(PlayerProgressTest, InvalidValuesInASaveAreIgnored) {
  Storage::SetString("PlayerGold", "much");
  Storage::SetString("LastManaTime", "yesterday");
  for (const char* hand : {"EqWeapon1", "EqWeapon2"}) Storage::SetInt(hand, 999);
  PlayerProgress& progress = Open();
  EXPECT_EQ(progress.Gold(), 0);
  EXPECT_TRUE(progress.EquippedWeapon(1)) << "the player must always have a weapon";
  EXPECT_FALSE(progress.EquippedWeapon(2));
  EXPECT_TRUE(progress.Equip(progress.weaponsManager.ItemById(1), false));
  EXPECT_TRUE(progress.EquippedWeapon(2));
}

TEST_F(PlayerProgressTest, SaveKeepsItemsOfEveryKind) {
  Storage::GetDataAndSetSave(
      R"({"s":"","i":"HasWeapon2&2|Grenade Bazooka&99|HasArmor1&2|HasSkill0&2|HasPet1&2|HasPet2&1|)"
      R"(EqWeapon1&2|EqHelmet&1|EqSkill3&0|EqPet&1","f":""})");
  PlayerProgress& progress = Open();
  const AnyItem grenades = progress.weaponsManager.ItemById(2), helmet = progress.armorsManager.ItemById(1),
                meteor = progress.skillsManager.ItemById(0), pigeon = progress.petsManager.ItemById(1);
  for (const AnyItem& each : {grenades, helmet, meteor, pigeon})
    EXPECT_TRUE(progress.Owns(each) && progress.IsEquipped(each)) << ItemOf(each).name;
  EXPECT_EQ(progress.EquippedSkill(3), std::get<Skill*>(meteor));
  EXPECT_EQ(progress.OwnershipOf(progress.petsManager.ItemById(2)), ItemOwnership::Unlocked);

  const AnyItem stones = progress.weaponsManager.ItemById(1), hatter = progress.petsManager.ItemById(2);
  progress.Give({.items = {stones, hatter}, .equips = true});
  progress.Unequip(meteor);
  const std::string save = Storage::GetSavedData();
  for (const char* each : {"|HasWeapon1&2|Stone Cannon Bazooka&4|", "HasPet2&2", "|EqWeapon2&1", "|EqPet&2",
                           "|EqSkill3&-1", "|Grenade Bazooka&99|", "|HasWeapon0&2|Basic Bazooka&2147483647|"})
    EXPECT_NE(save.find(each), std::string::npos) << each << " in " << save;
}

TEST_F(PlayerProgressTest, EquipmentUsesFreeSlotsFirst) {
  PlayerProgress& progress = Open();
  Weapon* first = progress.EquippedWeapon(1);
  Weapon* second = progress.weaponsManager.ItemById(1);
  Weapon* third = progress.weaponsManager.ItemById(2);
  Weapon* fourth = progress.weaponsManager.ItemById(3);
  int raised = 0;
  progress.weaponEquiped.Add(&progress, [&](Weapon*, int slot) { raised = slot; });
  progress.Equip(second, false);
  EXPECT_EQ(raised, 2);
  raised = 0;
  progress.Equip(second, true);
  EXPECT_EQ(raised, 0);
  progress.Equip(third, true);
  EXPECT_FALSE(progress.Equip(fourth, false));
  EXPECT_TRUE(progress.Equip(fourth, true));
  EXPECT_EQ(progress.EquippedWeapon(3), fourth);
  progress.Unequip(first);
  EXPECT_EQ(Open().EquippedWeapon(1), nullptr);
  EXPECT_EQ(PlayerProgress::Instance()->EquippedWeapon(2)->id, 1);
}

TEST_F(PlayerProgressTest, ListsNewItemsOfTheShop) {
  Open();
  Storage::SetInt("PassedLevels", 2);
  Storage::SetFloat("Level1", 1);
  Storage::SetBool("IsOldDirty Armor", true);
  std::vector<std::string> names;
  for (const AnyItem& each : Open().NewShopItems()) names.push_back(ItemOf(each).name);
  EXPECT_EQ(names, (std::vector<std::string>{"Basic Bazooka", "Stone Cannon Bazooka", "Wooden Helmet"}));
  PlayerProgress& player = *PlayerProgress::Instance();
  const AnyItem drainpipe = player.weaponsManager.ItemById(25);  // only listed when the player owns it
  player.Give({.items = {drainpipe}});
  EXPECT_EQ(std::ranges::count(player.NewShopItems(), drainpipe), 1);

  // Skills go on sale once the player has rescued the mage.
  const auto isSkill = [](const AnyItem& each) { return std::holds_alternative<Skill*>(each); };
  for (const int won : {15, 16}) {
    Storage::SetInt("PassedLevels", won);
    Storage::SetFloat("Level" + std::to_string(won), 1);
    for (Skill& each : Open().skillsManager.Items) each.unlockStarAmount = 1;
    EXPECT_EQ(std::ranges::any_of(PlayerProgress::Instance()->NewShopItems(), isSkill), won == 16);
  }
}

TEST_F(PlayerProgressTest, PricesCanBeChangedRemotely) {
  RemoteData::ShopOverrides = {
      {"stone cannon bazooka", {.ToUnlock = 7, .PurchasePrice = 90, .UnlockPrice = 30}}};
  PlayerProgress& progress = Open();
  const Weapon& stones = *progress.weaponsManager.ItemById(1);
  EXPECT_EQ(stones.unlockStarAmount, 7);
  EXPECT_EQ(stones.price, 90);
  EXPECT_EQ(stones.unlockPrice, 30);
  RemoteData::ShopOverrides.reset();  // as after loading another save
  progress.ReInitialize();
  EXPECT_EQ(stones.price, 150);
}

TEST_F(PlayerProgressTest, ManaGrowsWhileTheGameIsClosed) {
  struct Case {
    int mana, secondsAgo, then, counter;
  };
  for (const Case& each :
       {Case{3, 400, 5, 40}, Case{9, 1000, 10, 0}, Case{3, -5000, 3, 0}, Case{3, 0, 3, 0}}) {
    SetMana(each.mana, each.secondsAgo);
    PlayerProgress& progress = Open();
    EXPECT_EQ(progress.CurrentMana(), each.then) << each.secondsAgo;
    EXPECT_EQ(progress.ManaRechargeElapsed(), each.counter);
    EXPECT_EQ(Storage::GetString("LastManaTime"), std::to_string(today - each.counter * second));
  }
}

TEST_F(PlayerProgressTest, ManaGrowsInTheBackground) {
  SetMana(3, 50);
  PlayerProgress& progress = Open();
  progress.OnPause(true);
  Time::SetLocalTicks(today + 100 * second);
  progress.OnPause(false);
  EXPECT_EQ(progress.CurrentMana(), 3);
  EXPECT_EQ(progress.ManaRechargeElapsed(), 150);
  progress.OnPause(true);
  Time::SetLocalTicks(today + 150 * second);
  progress.OnPause(false);
  EXPECT_EQ(progress.CurrentMana(), 4);
  EXPECT_EQ(progress.ManaRechargeElapsed(), 20);
}

TEST_F(PlayerProgressTest, ManaGrowsAtItsUsualRateWhileTheWindowIsHidden) {
  SetMana(3, 0);
  PlayerProgress& progress = Open();
  progress.OnPause(true);
  Play(600);  // the game may keep running frames while its window is hidden
  Time::SetLocalTicks(today + 600 * second);
  progress.OnPause(false);
  EXPECT_EQ(progress.CurrentMana(), 6);
}

TEST_F(PlayerProgressTest, ManaGrowsAfterManaArmorWasTakenOff) {
  Time::SetLocalTicks(today);
  PlayerProgress& progress = Open();
  Armor* armour = progress.armorsManager.Find(&GameItem::name, "Mage Armor");
  progress.Equip(armour, true);
  ScenesLoader::OnSceneStartChange.Raise();
  EXPECT_EQ(progress.MaxMana(), 13);
  progress.SetCurrentMana(13);
  progress.Unequip(armour);
  ScenesLoader::OnSceneStartChange.Raise();
  EXPECT_EQ(progress.CurrentMana(), 10);
  Time::SetLocalTicks(today + 3600 * second);
  progress.SetCurrentMana(4);
  Play(200);
  EXPECT_EQ(progress.CurrentMana(), 5);
  ScenesLoader::OnSceneStartChange.Raise();
  EXPECT_EQ(progress.CurrentMana(), 5);
}

TEST_F(PlayerProgressTest, SpendingManaStartsItsGrowth) {
  PlayerProgress& progress = Open();
  progress.SetCurrentMana(progress.MaxMana() + 5);
  EXPECT_EQ(progress.CurrentMana(), 10);
  progress.SetCurrentMana(8);
  Play(181);
  EXPECT_EQ(progress.CurrentMana(), 9);
  progress.SetCurrentMana(-3);
  EXPECT_EQ(progress.CurrentMana(), 0);
}

TEST_F(PlayerProgressTest, OldSavesAreMigrated) {
  Storage::SetInt("Cannon Bazooka", 25);
  Storage::SetInt("DailyReward", 7);
  Storage::SetInt("AllLevelsAmount", 150);
  Storage::SetBool("CompletedAllLevels", true);
  Open();
  Open();
  EXPECT_EQ(Storage::GetInt("Stone Cannon Bazooka"), 25);
  EXPECT_EQ(Storage::GetInt("Cannon Bazooka"), 0);
  EXPECT_EQ(Storage::GetInt("TotalDailyClaimed"), 7);
  EXPECT_EQ(Storage::GetInt("AllLevelsAmount"), 300);
  EXPECT_FALSE(Storage::GetBool("CompletedAllLevels"));
}

}  // namespace quill

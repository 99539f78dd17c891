#include "game/screens/rewards/chest_menu_controller.h"

#include "engine/assets/assets.h"
#include "engine/render/particle_system.h"
#include "engine/ui/image.h"
#include "game/profile/progress/level_chests_config.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/profile/progress/rewards_receiver.h"
#include "game/screens/rewards/reward_container.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/video_button.h"
#include "tests/game/game_test.h"
#include "tests/game/services/ads/dummy_ads.h"

namespace quill {

class ChestTest : public GameTest {
 protected:
  ChestTest() {
    ShowDummyAds();
    Progress().Init();
    OpenScreen();
  }

  static PlayerProgress& Progress() {
    if (!PlayerProgress::Instance()) Add<PlayerProgress>();
    return *PlayerProgress::Instance();
  }
  void OpenScreen() {
    Assets::Instantiate("CurrencyBar"_template, {.parent = Assets::Instantiate("ScreenCanvas"_template)});
    screen = Assets::Instantiate("ChestMenu"_template);
    Play(0.1);
  }

  void ShowRewards(ChestRewards& rewards) {
    screen->Get<ChestMenuController>()->Setup(ChestType::wooden, rewards, true, [this] { ++closed; });
    Play(1);
  }
  void Click(const char* name) const { screen->Find(std::string("Screen/") + name)->Get<Button>()->Click(); }
  void Tap() const {
    Click("OpenChestBtn");
    Play(0.7);
  }
  std::string Card(int number) const {
    const SceneObject* card = screen->Find("Screen/Cards/" + std::to_string(number));
    return card->ActiveSelf() ? card->Find("Card/Quantity")->Get<Label>()->Text() : "none";
  }
  static Armor& Helmet(const std::string& set) {
    return *Progress().armorsManager.Find(&GameItem::name, set + " Helmet");
  }

  SceneObject* screen = nullptr;
  int closed = 0;
};

TEST_F(ChestTest, GivesRewardsImmediatelyAndShowsOnePerTap) {
  Armor& helmet = Helmet("Viking");
  ChestRewards rewards{.Gold = {1500, 1501}, .Gems = {5, 6}, .helmetId = helmet.id};
  ShowRewards(rewards);
  EXPECT_EQ(Progress().Gold(), 1500);
  EXPECT_EQ(Progress().Gems(), 5);
  EXPECT_EQ(Progress().EquippedHelmet(), &helmet);  // received already, before the chest shows it
  EXPECT_EQ(Card(1), "none");
  const Label& purse = *MoneyUIManager::Instance()->gold->GetInChildren<Label>(true);
  EXPECT_EQ(purse.Text(), "0") << "the counter must not include gold that the chest hasn't shown yet";
  Tap();
  EXPECT_EQ(Card(1), "1,500");
  EXPECT_EQ(Card(2), "none");
  Tap();
  Tap();
  EXPECT_FALSE(screen->Find("Screen/CloseBtn")->ActiveSelf());  // extra taps don't close the chest early
  Play(2);
  Click("CloseBtn");
  Play(0.3);
  EXPECT_TRUE(MoneyUIManager::AreCountersHidden())
      << "otherwise a tap on the counter could open the shop below the next popup";
  Play(0.7);
  EXPECT_EQ(closed, 1);
  EXPECT_FALSE(screen->Find("Screen")->ActiveSelf());
  Play(1);
  EXPECT_EQ(purse.Text(), "1,500");
}

TEST_F(ChestTest, NoHintAppearsIfTheChestIsOpenedWhileItFalls) {
  ChestRewards rewards{.Gold = {1500, 1501}};
  screen->Get<ChestMenuController>()->Setup(ChestType::wooden, rewards, true, {});
  Play(0.5);
  Tap();
  EXPECT_EQ(Card(1), "1,500");
  Play(6);
  EXPECT_FALSE(screen->Find("Screen/Hint")->ActiveSelf());
}

TEST_F(ChestTest, AnimationsRunInAPausedLevel) {
  const ScopedHold pause = Time::Stop();
  ChestRewards rewards{.Gold = {1500, 1501}};
  ShowRewards(rewards);
  const Image& lid = *screen->Find("Screen/Chest/Closed")->Get<Image>();
  Play(2);
  EXPECT_TRUE(lid.overrideSprite);
  Play(0.5);
  EXPECT_FALSE(lid.overrideSprite);
  const ParticleSystem& coins = *screen->Find("Screen/Chest/Coins")->Get<ParticleSystem>();
  Tap();
  EXPECT_GT(coins.Count(), 0);
  Play(1);
  EXPECT_EQ(coins.Count(), 0);
}

TEST_F(ChestTest, AVideoDoublesTheMoney) {
  Armor& helmet = Helmet("Viking");
  Progress().Give({.items = {&helmet}});
  ChestRewards rewards{.Gold = {100, 101}, .Gems = {0, 1}, .helmetId = helmet.id};
  ShowRewards(rewards);
  EXPECT_EQ(Progress().Gold(), 100 + helmet.price);  // an owned item is paid out as its price
  Tap();
  Tap();
  Play(2);
  Click("X2Btn");
  Play(2);
  EXPECT_EQ(Progress().Gold(), 2 * (100 + helmet.price));
  screen->Find("Doubled/Panel/OkBtn")->Get<Button>()->Click();
  Play(2);
  EXPECT_EQ(Card(1), "200");
  Click("OkBtn");
  Play(1);
  EXPECT_EQ(closed, 1);
}

TEST_F(ChestTest, AmmunitionIsForOwnedWeaponsAndOnlyOnceForEach) {
  std::vector<Weapon*> guns;
  for (Weapon& each : Progress().weaponsManager.Items)
    if (each.id > 0 && guns.size() < 2) guns.push_back(&each);
  Progress().Give({.items = {guns[0], guns[1]}});
  ChestRewards rewards{.Gold = {100, 101}, .Gems = {0, 1}, .Ammo = {3, 4}, .ammoRewards = 3};
  ShowRewards(rewards);
  for (int i = 0; i < 3; ++i) Tap();
  EXPECT_EQ(Card(2), "3");
  EXPECT_EQ(Card(3), "3");
  EXPECT_EQ(Card(4), "none");
  Play(2);
  Click("X2Btn");
  Play(2);
  Storage::Reset();  // the game is killed and starts again
  Progress().ReInitialize();
  for (const Weapon* each : guns) EXPECT_EQ(PlayerProgress::SpareShotsFor(*each), 6);
  EXPECT_EQ(PlayerProgress::SpareShotsFor(*Progress().weaponsManager.ItemById(0)), 0);
}

TEST_F(ChestTest, DoublingTheWeeklyChestIsReportedAfterTheVideo) {
  const auto isReported = [] {
    Add<AnalyticsEventsManager>().FetchCompleteHandle(true);
    return std::ranges::count(Analytics::Records(), "dr_1_reward_double", &Analytics::Record::name) > 0;
  };
  ShowRewards(Progress().rewardsManager.weeklyChest);
  for (int i = 0; i < 4; ++i) Tap();
  Play(2);
  Click("X2Btn");
  EXPECT_FALSE(isReported());
  Play(2);
  EXPECT_TRUE(isReported());
}

TEST_F(ChestTest, BodyArmorInAChestComesWithItsHelmet) {
  const Armor* robe = Progress().armorsManager.Find(&GameItem::name, "Necromancer Armor");
  ChestRewards rewards{.Gold = {100, 101}, .Gems = {0, 1}, .armorId = robe->id};
  ShowRewards(rewards);
  EXPECT_TRUE(PlayerProgress::Owns(&Helmet("Necromancer")));
  EXPECT_EQ(rewards.helmetId, Helmet("Necromancer").id);
}

TEST_F(ChestTest, DeclinedVideoChestReturnsOnceAndPaysOnce) {
  using namespace LevelChestsConfig;
  const auto show = [this](int level) {
    const RewardedChestConfig chest = *FindVideoChest(level);
    SetVideoChestOpened(level);
    screen->Get<ChestMenuController>()->SetupForVideo(chest, IsLastChanceToOpen(chest, level),
                                                      [this] { ++closed; });
    Play(1);
    EXPECT_TRUE(screen->Find("Screen/Chest/Film")->ActiveSelf())
        << "the chest must show from the beginning that it requires a video";
  };
  EXPECT_FALSE(FindVideoChest(10));
  show(11);
  EXPECT_FALSE(screen->Find("Screen/LastChance")->ActiveSelf());
  Play(5);  // the hint appears
  ASSERT_TRUE(screen->Find("Screen/Edges/LeaveBtn")->ActiveSelf())
      << "the player must be able to leave without opening the chest";
  Click("Edges/LeaveBtn");
  Play(1);
  EXPECT_EQ(Progress().Gold(), 0);
  EXPECT_FALSE(FindVideoChest(11));

  show(15);
  EXPECT_TRUE(screen->Find("Screen/LastChance")->ActiveSelf());
  EXPECT_FALSE(screen->Find("Screen/Hint")->ActiveSelf());
  Tap();
  Tap();
  EXPECT_EQ(Card(1), "300");
  Play(2);
  for (int i = 0; i < 2; ++i) screen->Find("Screen/ClaimBtn")->Get<VideoButton>()->watched.Raise();
  Play(1);
  Click("OkBtn");
  Play(1);
  EXPECT_EQ(Progress().Gold(), 300);
  EXPECT_EQ(Progress().Gems(), 5);
  EXPECT_EQ(closed, 2);
}

TEST_F(ChestTest, PlayerGetsAllRewardsEvenIfThereAreFewerCards) {
  RewardedChestConfig chest{.Level = 7, .Gold = 300};
  for (const Weapon& each : Progress().weaponsManager.Items) chest.Items.push_back(each.name);
  screen->Get<ChestMenuController>()->SetupForVideo(chest, false, {});
  screen->Find("Screen/ClaimBtn")->Get<VideoButton>()->watched.Raise();
  EXPECT_EQ(Progress().Gold(), 300);
}

TEST_F(ChestTest, LargerAmountsOfMoneyHaveALargerPicture) {
  RewardContainer& card = *screen->Find("Screen/Cards/1")->Get<RewardContainer>();
  const Image& picture = *card.Object().Find("Card/Picture")->Get<Image>();
  const struct {
    RewardType type;
    int amount;
    const char* picture;
  } cases[] = {{RewardType::Gold, 500, "gold-1"},  {RewardType::Gold, 501, "gold-2"},
               {RewardType::Gold, 2000, "gold-2"}, {RewardType::Gold, 2001, "gold-3"},
               {RewardType::Gems, 200, "gem-1"},   {RewardType::Gems, 201, "gem-2"},
               {RewardType::Gems, 501, "gem-3"}};
  for (const auto& each : cases) {
    card.SetupMoney(each.type, each.amount);
    EXPECT_EQ(picture.sprite->name, std::string("ui/currency/") + each.picture);
  }
}

TEST_F(ChestTest, RewardsOfAPackAreSavedTogetherAndGivenOnlyOnce) {
  std::vector<Weapon*> guns;
  for (Weapon& each : Progress().weaponsManager.Items)
    if (each.id > 0 && guns.size() < 3) guns.push_back(&each);
  RewardsReceiver::Receive({{.Gold = 500, .Crystals = 20, .ItemName = guns[0]->name},
                            {.ItemName = guns[1]->name},
                            {.ItemName = guns[2]->name},
                            {.ItemName = "no such thing", .NoAds = true}},
                           true, "FirstPack");
  EXPECT_FALSE(RewardsReceiver::Receive({{.Gold = 500}}, true, "FirstPack"));
  EXPECT_FALSE(Progress().Give({.gold = -501, .gems = 7}));
  Storage::Reset();  // the game is killed and starts again
  Progress().ReInitialize();
  EXPECT_EQ(Progress().Gold(), 500);
  EXPECT_EQ(Progress().Gems(), 20);
  EXPECT_EQ(Progress().EquippedWeapon(2), guns[0]);
  EXPECT_EQ(Progress().EquippedWeapon(3), guns[2]);  // replaces the previous weapon in that slot
  EXPECT_FALSE(PurchaiseIAP::IsAdsEnabled());
}

}  // namespace quill

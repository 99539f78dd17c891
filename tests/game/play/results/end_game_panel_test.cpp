#include "game/play/results/end_game_panel.h"
#include "engine/anim/figure.h"
#include "engine/physics/body.h"
#include "engine/render/screen.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/canvas.h"
#include "game/base/layer.h"
#include "game/play/results/endgame_ui_player.h"
#include "game/play/weapons/player_weapon.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/openings.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/subscriptions_manager.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/pop_up.h"
#include "tests/game/play/display/level_ui_test.h"

namespace quill {
namespace {

class EndGamePanelTest : public LevelUiTest {
 protected:
  EndGamePanelTest() {
    RewardsManager& rewards = Progress().rewardsManager;
    // Gold and gems for the level, a reward for each of three stars, and extra gold and gems for a video.
    rewards.levelRewards.assign(3, {100, 2, 10, 20, 3, 500, 7});
    rewards.loseLevelReward = {0.5, 5};
  }

  EndGamePanel& Panel() const { return *EndGamePanel::Instance(); }
  std::pair<std::int64_t, std::int64_t> Money() const { return {Progress().Gold(), Progress().Gems()}; }
  using Amounts = std::pair<std::int64_t, std::int64_t>;

  // Taps the position of a button, even while the button is hidden.
  void TapPlaceOf(const char* button, Vec2 fromMiddle = {}) const {
    const SceneObject& object = ButtonNamed(button).Object();
    const Vec2 at = object.GetInParents<Canvas>()->ToPixels(object.ToWorld(fromMiddle));
    for (const auto feed : {Input::FeedDown, Input::FeedUp}) {
      feed(0, {at.x, Screen::Size().y - at.y});
      Run(0.02);
    }
  }

  // Returns a button of the open popup.
  static Button& PopupButton(const char* path) {
    return *PopUp::Topmost()->Object().Find(path)->Get<Button>();
  }
};

TEST_F(EndGamePanelTest, ShowsTheRewardOfTheLevel) {
  Open();
  for (int i = 0; i < 3; ++i) level->TakeStar();
  level->Win();
  EXPECT_EQ(Money(), Amounts(130, 5));
  Run(3.2);
  EXPECT_EQ(World::FindObject("GoldRewardAmount")->GetInChildren<Label>()->Text(), "130");
  EXPECT_EQ(World::FindObject("GemsRewardAmount")->GetInChildren<Label>()->Text(), "5");
  level->Win();
  Run(5);
  EXPECT_EQ(Money(), Amounts(130, 5));
}

TEST_F(EndGamePanelTest, PanelShowsItsButtonsEvenIfThePostmanIsHidden) {
  Open();
  World::FindObject("Stand", true)->SetActive(false);
  level->TakeStar();
  level->Win();
  Run(4);
  EXPECT_TRUE(Shows("DoubleRewardsBtn"));
}

TEST_F(EndGamePanelTest, PanelDoesNotCoverTheWeapon) {
  Weapon* longest = Progress().weaponsManager.Find(&GameItem::name, "Pirate Cannon");
  Progress().SaveCurrentEquipment({{EquipmentPlace::Weapon1, longest}});
  Open();
  level->Win();
  Run(2);
  double muzzle = 0;
  const PlayerWeapon* cannon = World::Find<EndgameUIPlayer>()->Object().GetInChildren<PlayerWeapon>();
  for (const SpriteRenderer* each : cannon->Object().GetAllInChildren<SpriteRenderer>())
    muzzle = std::max(muzzle, each->Bounds().max.x);
  EXPECT_GT(muzzle, 0);
  EXPECT_LT(muzzle, World::FindObject("WinBanner")->Parent()->Get<UiFrame>()->WorldCorners()[0].x);
}

// After a trial the panel leaves less space for the postman.
TEST_F(EndGamePanelTest, LongWeaponDoesNotPushThePostmanOutOfView) {
  const Vec2 before = Screen::Size();
  Screen::SetSize({1600, 900});
  Weapon* longest = Progress().weaponsManager.Find(&GameItem::name, "Pirate Cannon");
  Progress().SaveCurrentEquipment({{EquipmentPlace::Weapon1, longest}});
  PlayedLevel::Begin(PlayedLevel::Trial(longest));
  Open();
  level->Win();
  Run(2);
  const Figure& postman = *World::Find<EndgameUIPlayer>()->Get<Figure>();
  EXPECT_GT(postman.Part("head")->GetInChildren<SpriteRenderer>()->Bounds().min.x,
            ui->Get<UiFrame>()->WorldCorners()[0].x);
  Screen::SetSize(before);
}

TEST_F(EndGamePanelTest, VideoDoublesTheRewardOnlyOnce) {
  for (const char* closeButton : {"Panel/OkBtn", "Panel/CloseBtn"}) {
    SCOPED_TRACE(closeButton);
    if (ui) ui->DestroyNow();
    Progress().Give({.gold = -Progress().Gold(), .gems = -Progress().Gems()});
    Open();
    level->Win();
    Run(2);
    Click("DoubleRewardsBtn");
    Click("DoubleRewardsBtn");
    Run(2.5);
    ASSERT_TRUE(PopUp::Topmost());
    EXPECT_EQ(Money(), Amounts(200, 0));
    Button& button = PopupButton(closeButton);
    button.Click();
    button.Click();
    Run(2);
    EXPECT_EQ(Money(), Amounts(200, 0));
  }
}

TEST_F(EndGamePanelTest, OfferToDoubleTheRewardStaysIfThereIsNoVideo) {
  Open();
  level->Win();
  Run(2);
  DummyFullScreenAdProvider::S_CanShowAd = false;
  Click("DoubleRewardsBtn");
  DummyFullScreenAdProvider::S_CanShowAd = true;
  ASSERT_TRUE(PopUp::Topmost());
  EXPECT_EQ(PopUp::Topmost()->Object().name, "NoVideo");
  PopupButton("Panel/OkBtn").Click();
  Run(2);
  EXPECT_TRUE(Shows("DoubleRewardsBtn"));
  EXPECT_EQ(Money(), Amounts(100, 0));
}

TEST_F(EndGamePanelTest, VideoAfterAVictoryGivesExtraGold) {
  Open();
  level->Win();
  Run(4);
  Click("NoThanksBtn");
  Run(1);
  Click("IncreaseCoinBtn");
  Run(2);
  EXPECT_EQ(Money(), Amounts(600, 0));
  PopupButton("Panel/OkBtn").Click();
  Run(2);
  EXPECT_FALSE(Shows("IncreaseCoinBtn"));
  EXPECT_TRUE(Shows("ContinueBtn"));
  Click("DoubleRewardsBtn");  // doubles everything that was paid
  Run(2);
  EXPECT_EQ(Money(), Amounts(1200, 0));
}

// Taps skip the animations. The buttons appear when the player stops tapping, but no later than without taps.
TEST_F(EndGamePanelTest, TapsThatSkipTheAnimationsDoNotStartAVideo) {
  for (const auto& [taps, rest] : {std::pair{1, 0.6}, std::pair{11, 0.0}}) {
    if (ui) ui->DestroyNow();
    Open();
    level->Win();
    for (int tap = 0; tap < taps; ++tap) {
      Run(0.28);
      TapPlaceOf("DoubleRewardsBtn");
    }
    Run(rest);
    for (const char* each : {"DoubleRewardsBtn", "NoThanksBtn"})
      EXPECT_TRUE(Shows(each)) << each << " after taps: " << taps;
    Run(2.5);
    EXPECT_FALSE(PopUp::Topmost());
  }
}

TEST_F(EndGamePanelTest, TapBesideTheButtonDoesNotBlockTheNextTap) {
  Open();
  level->Win();
  Run(4);
  for (const double x : {370, 340}) TapPlaceOf("DoubleRewardsBtn", {x, 0});
  Run(2.5);
  EXPECT_TRUE(PopUp::Topmost());
}

// Repeated taps must not restart the level that has just been won.
TEST_F(EndGamePanelTest, RepeatedTapsLeadToTheNextLevel) {
  for (const int won : {0, OpensAfter::shop}) {
    if (ui) ui->DestroyNow();
    LevelSeries::islands.SetHighestWon(won);
    Open();
    level->Win();
    Run(4);
    Button& next = ButtonNamed("ContinueBtn");
    bool hasGoneOn = false;
    next.RemoveAllListeners();
    next.clicked.Add(&next, [&] { hasGoneOn = true; });
    for (int tap = 0; tap < 4; ++tap) {
      TapPlaceOf("NoThanksBtn");
      Run(0.26);
    }
    EXPECT_TRUE(hasGoneOn) << "after " << won;
    EXPECT_TRUE(next.Get<UiFrame>()->ContainsWorld(World::FindObject("GetRewardBtn", true)->Position()));
  }
}

// Players tap where they expect the button, before it appears.
TEST_F(EndGamePanelTest, RetryWorksAsSoonAsItAppears) {
  Open();
  level->Lose(Defeat::Death);
  Run(1.7);
  Button& retry = ButtonNamed("RetryBtn");
  bool isTaken = false;
  retry.RemoveAllListeners();
  retry.clicked.Add(&retry, [&] { isTaken = true; });
  for (int tap = 0; tap < 6; ++tap) {
    TapPlaceOf("RetryBtn");
    Run(0.1);
  }
  EXPECT_TRUE(isTaken);
}

TEST_F(EndGamePanelTest, GemCounterOpensTheGemShopAndShowsNewGems) {
  LevelSeries::islands.SetHighestWon(OpensAfter::shop);
  Open();
  level->Win();
  Run(4);
  EXPECT_FALSE(Shows("Plus"));
  Click("NoThanksBtn");
  Run(2);
  EXPECT_TRUE(Shows("Plus"));
  Progress().Give({.gems = 500});
  Run(2);
  EXPECT_EQ(MoneyUIManager::Instance()->gems->GetInChildren<Label>()->Text(), "500");
}

TEST_F(EndGamePanelTest, LevelIsLostWhenTheRevivedPostmanDiesAgain) {
  for (const char* closeButton : {"Panel/OkBtn", "Panel/CloseBtn"}) {
    SCOPED_TRACE(closeButton);
    if (ui) {
      ui->DestroyNow();
      level->Object().DestroyNow();
      holder->Object().DestroyNow();
      Progress().Give({.gold = -Progress().Gold(), .gems = -Progress().Gems()});
    }
    Open(4);
    level->stageIndex = 2;
    holder->KillPlayer();
    Run(2.9);
    EXPECT_FALSE(PopUp::Topmost());
    Run(0.2);
    ASSERT_TRUE(PopUp::Topmost());
    EXPECT_TRUE(Time::IsStopped());
    Click("ReviveBtn");
    Run(2);
    PopupButton(closeButton).Click();
    Run(3);
    EXPECT_FALSE(Time::IsStopped());
    EXPECT_FALSE(Player().isDead);

    holder->hasDied = false;
    Player().GOD_MODE = {};
    holder->KillPlayer();
    Run(3.2);
    EXPECT_TRUE(Panel().wasShown);
    EXPECT_FALSE(Panel().hasWon);
    // A defeat pays 5 gold, plus half of the level's 100 gold times the share of cleared stages (2 of 4).
    EXPECT_EQ(Money(), Amounts(5 + 25, 0));
    EXPECT_EQ(LevelSeries::islands.HighestWon(), 0);
  }
}

TEST_F(EndGamePanelTest, NoRevivalIsOfferedInABossStage) {
  Open();
  level->_stages[0].isBossStage = true;
  holder->KillPlayer();
  Run(3.1);
  EXPECT_FALSE(PopUp::Topmost());
  EXPECT_TRUE(Panel().wasShown);
}

TEST_F(EndGamePanelTest, LevelIsLostWhenOfferedShotsAreDeclined) {
  Open();
  Enemy& last = Add<Enemy>();
  level->AddEnemy(last);
  Player().loadout->Ammo = {1, 0, 0};
  Run(11);
  EXPECT_FALSE(PopUp::Topmost());
  Player().loadout->Ammo = {};
  last.isDead = true;  // a boss may die slowly; the stage ends when he lies on the ground
  Run(4);
  EXPECT_FALSE(PopUp::Topmost());
  last.isDead = false;
  Body& falling = Add<Body>();  // no shots are offered while anything moves
  Run(4);
  EXPECT_FALSE(PopUp::Topmost());
  falling.Object().SetLayer(Layer::enemyProjectile);  // enemy shots in flight don't delay the offer
  Run(2.5);
  ASSERT_TRUE(PopUp::Topmost());
  EXPECT_TRUE(Time::IsStopped());
  falling.Object().Destroy();

  Progress().Give({.gold = 1000});
  Button& buy = PopupButton("Panel/tile2/buyBtn");
  buy.Click();
  buy.Click();  // a double tap pays once
  const Weapon& weapon = *Player().loadout->ActiveWeapon();
  EXPECT_EQ(Player().loadout->Ammo[0], weapon.maxAmmo);
  EXPECT_EQ(Progress().Gold(), 1000 - weapon.GameProjectilesPrice2);
  Run(4);
  EXPECT_FALSE(Panel().wasShown);

  Player().loadout->Ammo = {};
  Run(2.5);
  ASSERT_TRUE(PopUp::Topmost());
  const Label& price = *PopUp::Topmost()->Object().Find("Panel/tile2/buyBtn/Face/Label")->Get<Label>();
  EXPECT_EQ(price.Text(), std::to_string(weapon.GameProjectilesPrice2));
  SubscriptionsManager::Join();
  Purchases::Bought.Raise(PurchaseType::MonthlySubscription);
  EXPECT_EQ(price.Text(), std::to_string(weapon.GameProjectilesPrice2 / 2))
      << "members must pay half of the price";
  PopUp::Topmost()->ClosePopup();
  Run(0.1);
  EXPECT_TRUE(Panel().wasShown);
  EXPECT_FALSE(Panel().hasWon);
}

TEST_F(EndGamePanelTest, OffersIgnoreTapsRightAfterTheyOpen) {
  for (const bool isDead : {false, true}) {
    SCOPED_TRACE(isDead ? "a life is offered" : "shots are offered");
    if (ui) {
      ui->DestroyNow();
      level->Object().DestroyNow();
    }
    Open();
    level->AddEnemy(Add<Enemy>());
    Progress().Give({.gold = 1000});
    isDead ? holder->KillPlayer() : Player().loadout->Ammo.fill(0);
    while (!PopUp::Topmost()) Run(0.02);
    const char* button = isDead ? "DontReviveBtn" : "buyBtn";
    const Amounts before = Money();
    for (int tap = 0; tap < 3; ++tap) {
      Run(0.25);
      TapPlaceOf(button);
    }
    EXPECT_EQ(Money(), before);
    EXPECT_TRUE(PopUp::Topmost());
    Run(0.2);
    TapPlaceOf(button);
    EXPECT_NE(Money(), before);
  }
}

TEST_F(EndGamePanelTest, DeadPostmanWithoutShotsIsOfferedARevivalOnlyIfNoEnemyIsLeft) {
  for (const bool hasWon : {false, true}) {
    if (ui) {
      ui->DestroyNow();
      level->Object().DestroyNow();
      holder->Object().DestroyNow();
    }
    Open();
    Player().loadout->Ammo = {};
    holder->KillPlayer();
    Run(1);
    level->stageEnded = level->levelEnded = hasWon;  // a shot still in the air may win the level
    Run(2.2);
    EXPECT_EQ(PopUp::Topmost() != nullptr, hasWon);
    EXPECT_EQ(Panel().wasShown, !hasWon);
  }
}

TEST_F(EndGamePanelTest, DecliningTheRevivalLosesTheLevel) {
  Open();
  holder->KillPlayer();
  Run(3.2);
  Click("DontReviveBtn");
  EXPECT_TRUE(Panel().wasShown);
  EXPECT_FALSE(Time::IsStopped());
  EXPECT_EQ(Progress().Gold(), 5);
  Run(2.4);  // the coins have moved to the counter
  EXPECT_EQ(World::FindObject("GoldRewardAmount")->GetInChildren<Label>()->Text(), "5");
}

TEST_F(EndGamePanelTest, RepeatedTapsAfterDecliningPressNothing) {
  Open();
  holder->KillPlayer();
  Run(3.2);
  Click("DontReviveBtn");
  for (int tap = 0; tap < 12; ++tap) {
    Run(0.3);
    EXPECT_FALSE(Shows("RetryBtn"));
    Press({});
    Run(0.02);
    Release({});
  }
  Run(1.5);
  EXPECT_TRUE(Shows("RetryBtn"));
}

}  // namespace
}  // namespace quill

#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/assets/scenes.h"
#include "engine/audio/audio_source.h"
#include "engine/device/device.h"
#include "engine/input/input.h"
#include "engine/object/template.h"
#include "engine/render/particle_system.h"
#include "engine/render/screen.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/frame.h"
#include "engine/ui/interface.h"
#include "game/base/open_scene.h"
#include "game/play/player/player_clothing.h"
#include "game/profile/progress/last_map.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/openings.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/map/follow_path.h"
#include "game/screens/map/island_plan.h"
#include "game/screens/map/level.h"
#include "game/screens/map/level_info_panel.h"
#include "game/screens/map/level_info_player_ui.h"
#include "game/screens/map/level_map_manager.h"
#include "game/screens/map/map_references.h"
#include "game/screens/map/shop_invitation.h"
#include "game/screens/rewards/ad_reward_popup.h"
#include "game/screens/rewards/daily_rewards_popup.h"
#include "game/services/store/timed_offers.h"
#include "game/ui/panels/pop_up.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/panels/video_button.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/engine/test_folder.h"
#include "tests/game/game_test.h"

namespace quill {

// Returns the height of the road at its point nearest to x.
double RoadHeight(const IslandPlan& plan, double x) {
  const auto isNearer = [x](Vec2 a, Vec2 b) { return std::abs(a.x - x) < std::abs(b.x - x); };
  return std::min_element(plan.road.begin(), plan.road.end(), isNearer)->y;
}

TEST(IslandPlan, HasFiftyLevelsOnTheRoadAndNothingInTheWay) {
  for (const char* island : {"green", "desert", "volcano", "grave", "pirate", "sea"}) {
    const IslandPlan& plan = IslandPlan::Of(island);
    ASSERT_EQ(plan.levels.size(), 51) << island;
    for (int level = 0; level <= 50; ++level)
      EXPECT_EQ(plan.road[plan.RoadIndexOf(level)], plan.levels[level]);
    EXPECT_GT(plan.behind.size(), 50) << island;
    EXPECT_GT(plan.before.size(), 8) << island;
    for (const IslandPlan::Thing& each : plan.behind)
      EXPECT_GT(each.at.y, RoadHeight(plan, each.at.x)) << each.sprite;
    for (const IslandPlan::Thing& each : plan.before)
      EXPECT_LT(each.at.y, RoadHeight(plan, each.at.x)) << each.sprite;
  }
}

TEST(IslandPlan, PostmanDoesNotHideTheManaShownOnTheTotem) {
  constexpr double besideLevel = -88;   // the postman's place, relative to his level
  constexpr double labelAndHead = 110;  // distance at which his head no longer covers the label
  for (const char* island : {"green", "desert", "volcano", "grave", "pirate", "sea"}) {
    const IslandPlan& plan = IslandPlan::Of(island);
    for (const Vec2 level : plan.levels)
      EXPECT_GT(std::abs(plan.totem->x - (level.x + besideLevel)), labelAndHead) << island;
  }
}

class LevelMapTest : public GameTest {
 protected:
  void Open(int completed, int lastLevel, bool justWon) {
    PlayerProgress& progress = Add<PlayerProgress>();
    World::KeepAcrossScenes(progress.Object());
    Storage::SetInt("PassedLevels", completed);
    Storage::SetInt("LastLevel", lastLevel);
    Storage::SetBool("ContinueAfterLevel", justWon);
    for (const int chest : {4, 8}) Storage::SetBool("IsLevel" + std::to_string(chest) + "ChestOpened", true);
    progress.Init();
    ScenesLoader::IsComingFromLevel = justWon;
    Scenes::Load("LevelMap");
    Play(0.1);
  }
  ~LevelMapTest() override { ScenesLoader::IsComingFromLevel = false; }

  static int StandsAt() {
    const Vec2 here = FollowPath::Instance()->MapPosition();
    const auto& levels = IslandPlan::Of("green").levels;
    for (int level = 1; level <= 50; ++level)
      if (Distance(here, levels[level]) < 100) return level;
    return 0;
  }
  static int LastLevel() {
    int last = 0;
    while (last < 50 && Assets::Has("Level_" + std::to_string(last + 1))) ++last;
    return last;
  }
  static Button& LevelButton(int level) {
    return *World::FindObject("Level " + std::to_string(level))->Get<Button>();
  }
  static bool HearsFingers(const char* button) {
    Vec2 pixels;
    std::string reason;
    return Interface::FindClickPoint(button, pixels, reason);
  }
};

TEST_F(LevelMapTest, PostmanStandsAtTheLevelToPlayNext) {
  struct Case {
    const char* story;
    int completed, lastLevel;
    bool justWon;
    int comesDownAt, endsAt;
  };
  for (const Case& each :
       {Case{"a new player", 0, 0, false, 1, 1}, Case{"won a new level", 6, 6, true, 6, 7},
        Case{"won an earlier level again", 6, 3, true, 3, 3},
        Case{"started the game again", 6, 3, false, 7, 7},
        Case{"won the last level", LastLevel(), LastLevel(), true, LastLevel(), LastLevel()},
        Case{"an invalid number in the save", 6, 9999, true, 7, 7}}) {
    SCOPED_TRACE(each.story);
    ResetGame();
    Open(each.completed, each.lastLevel, each.justWon);
    EXPECT_EQ(StandsAt(), each.comesDownAt);
    Play(4);
    EXPECT_EQ(StandsAt(), each.endsAt);
    EXPECT_FALSE(Storage::GetBool("ContinueAfterLevel"));
  }
}

TEST_F(LevelMapTest, TapSendsThePostmanToTheLevel) {
  Open(3, 3, false);
  Add<SoundManager>().Init();
  Play(3);
  const Label& bubble = *World::FindObject("Bubble")->GetInChildren<Label>(true);
  EXPECT_FALSE(World::FindObject("Sound"));
  LevelButton(6).Click();  // this level is still locked
  EXPECT_EQ(bubble.Text(), "Win level 5 to open");
  EXPECT_TRUE(World::FindObject("Sound"));
  if (LastLevel() < 50) {
    LevelButton(LastLevel() + 1).Click();
    EXPECT_EQ(bubble.Text(), "Coming soon");
  }
  Play(2);
  EXPECT_EQ(StandsAt(), 4);
  LevelButton(2).Click();
  Play(3);
  EXPECT_EQ(StandsAt(), 2);
  EXPECT_EQ(LevelInfoPanel::Instance()->Shown().number, 2);
  EXPECT_EQ(Storage::GetInt("LastLevel"), 2);
  EXPECT_TRUE(LevelInfoPanel::Instance()->IsPanelOpen());
  EXPECT_FALSE(LevelMapManager::Instance()->IsMenuShown());

  LevelButton(1).Click();  // has no effect while the window of level 2 is open
  Play(2);
  EXPECT_EQ(StandsAt(), 2);
  World::FindObject("CloseBtn")->Get<Button>()->Click();
  Play(1);
  EXPECT_TRUE(LevelMapManager::Instance()->IsMenuShown());
}

TEST_F(LevelMapTest, EarlyTapOnTheNextLevelTakesEffectOnLandingUnlessAChestWaits) {
  for (const int won : {2, 11}) {  // a chest waits after level 11
    ResetGame();
    Open(won, won, true);
    Play(1.5);
    EXPECT_FALSE(LevelButton(won + 1).IsInteractable());
    LevelButton(won + 1).OnPointerClick({});
    Play(0.2);  // the postman runs on
    EXPECT_EQ(LevelButton(won + 1).IsInteractable(), won == 2);
    Play(2);  // the tap counts once the postman has landed
    EXPECT_EQ(LevelInfoPanel::Instance()->IsPanelOpen(), won == 2);
  }
}

// While the postman lands, the map can't be left yet. A tap on a level waits until he has landed.
TEST_F(LevelMapTest, BackKeyCancelsATapOnALevelWhileThePostmanLands) {
  for (const bool wantsBack : {false, true}) {
    ResetGame();
    PlayerProgress::HintOpenShop = true;
    Open(10, 11, false);
    Play(1);
    LevelButton(11).OnPointerClick({});
    if (wantsBack) Input::FeedKey("AC Back");
    Play(2);
    EXPECT_EQ(LevelInfoPanel::Instance()->IsPanelOpen(), !wantsBack);
  }
}

TEST_F(LevelMapTest, ChestStaysUntilThePlayerLeavesIt) {
  Open(23, 23, true);
  Play(6);
  Button& leave = *World::FindObject("LeaveBtn")->Get<Button>();
  ASSERT_TRUE(leave.IsInteractable());
  EXPECT_TRUE(IsChestOfferedAfter(23));  // stays in the save until the player has decided
  leave.Click();
  Play(1);
  EXPECT_FALSE(IsChestOfferedAfter(23));
}

TEST_F(LevelMapTest, GemShopCannotOpenBelowAChest) {
  Open(23, 23, true);
  const LevelMapManager& map = *LevelMapManager::Instance();
  while (map.IsMenuShown()) Play(0.02);
  EXPECT_FALSE(World::FindObject("OpenChestBtn"));  // the menu is still fading out
  EXPECT_FALSE(HearsFingers("Plus"));
}

// The second tap of a double tap may have been meant for another level.
TEST_F(LevelMapTest, PlayButtonIgnoresTapsWhileItsWindowOpens) {
  Open(2, 2, false);
  Play(3);
  LevelInfoPanel::Instance()->ShowLevelInfo({.number = 2});
  Play(0.45);
  EXPECT_FALSE(HearsFingers("PlayBtn"));
  Play(0.1);  // the window stands still now
  EXPECT_TRUE(HearsFingers("PlayBtn"));
}

TEST_F(LevelMapTest, LevelWindowDoesNotOpenBelowAPopup) {
  Open(3, 3, false);
  Play(3);
  LevelInfoPanel::Instance()->ShowLevelInfo({.number = 2});
  World::FindObject("PackReceivedPopup")->Get<PopUp>()->OpenPopup();  // as after a slow purchase
  Play(1);
  EXPECT_FALSE(LevelInfoPanel::Instance()->IsPanelOpen());
}

TEST_F(LevelMapTest, PostmanStaysInViewWhenThePhoneIsFolded) {
  const Vec2 unfolded = Screen::Size();
  Open(50, 50, false);
  Play(3);
  const MapReferences& map = *World::Find<MapReferences>();
  const Rect before = map.Seen();
  Screen::SetSize({2048, 1536});
  Play(0.1);
  const double postman = map.player->Object().LocalPosition().x;
  EXPECT_TRUE(map.Seen().min.x < postman && postman < map.Seen().max.x);
  Screen::SetSize(unfolded);
  Play(0.1);
  EXPECT_NEAR(map.Seen().min.x, before.min.x, 1);
}

TEST_F(LevelMapTest, LevelWindowLeavesATabletsScreenCompletely) {
  Screen::SetSize({2048, 1536});
  Open(3, 3, false);
  LevelInfoPanel::Instance()->ShowLevelInfo({.number = 2});
  Play(2);
  const SceneObject& panel = *LevelInfoPanel::Instance()->Object().Find("Panel");
  panel.Find("CloseBtn")->Get<Button>()->Click();
  Play(1);
  EXPECT_FALSE(panel.ActiveSelf());
  EXPECT_GE(panel.Get<UiFrame>()->WorldCorners()[0].y, Screen::Size().y);
}

TEST_F(LevelMapTest, LevelWindowShowsOnlyRewardsOfMissingStars) {
  Storage::SetFloat("Level2", 0.7f);  // two stars
  Open(3, 3, false);
  LevelInfoPanel::Instance()->ShowLevelInfo({.number = 2});
  Play(1);
  const SceneObject& best = *World::FindObject("Best");
  EXPECT_FALSE(best.Find("Left/Reward")->ActiveSelf());
  EXPECT_FALSE(best.Find("Middle/Reward")->ActiveSelf());
  EXPECT_TRUE(best.Find("Right/Reward")->ActiveSelf());
}

TEST_F(LevelMapTest, PostmenOnTheMapAndInTheLevelWindowPutOnTheHelmetFromAChest) {
  Open(6, 6, false);
  LevelInfoPanel::Instance()->ShowLevelInfo({.number = 6});
  Play(1);
  std::vector<Armor>& armours = PlayerProgress::Instance()->armorsManager.Items;
  Armor& helmet = *std::ranges::find(armours, ArmorType::Helmet, &Armor::armorType);
  PlayerProgress::Instance()->Give({.items = {&helmet}, .equips = true});
  PlayerClothing::UpdateAllFigures();
  const auto postmen = World::FindAll<PlayerClothing>();
  EXPECT_EQ(postmen.size(), 2u);
  for (const PlayerClothing* each : postmen)
    EXPECT_EQ(each->Get<Figure>()->Piece(0)->sprite, ArmorPositionManager::GetPiece(helmet.armorSet, 0));
}

TEST_F(LevelMapTest, TheMageIsFrozenUntilHerLevelIsWon) {
  for (const int completed : {15, 16}) {
    ResetGame();
    Open(completed, completed, false);
    EXPECT_EQ(World::FindObject("Mage") != nullptr, completed == 15);
  }
  ResetGame();
  Open(1, 1, false);  // the shopkeeper stands beside the third level
  EXPECT_LT(Distance(World::FindObject("ShopKeeper")->LocalPosition(), IslandPlan::Of("green").levels[3]),
            400);
}

TEST_F(LevelMapTest, ThePrincessLeavesHerWindowOnceSheIsFree) {
  for (const bool isFree : {false, true}) {
    ResetGame();
    PlayerProgress::PrincessSaved = isFree;
    LastMap::island = OpensAfter::TowerSeason() - 1;
    Open(LastLevel(), 1, false);
    EXPECT_EQ(World::FindObject("Princess") == nullptr, isFree);
    World::FindObject("Tower")->Get<Button>()->Click();
    EXPECT_EQ(World::FindObject("lockedPrincess") == nullptr, isFree);
    EXPECT_EQ(World::FindObject("unlockedPrincess") != nullptr, isFree);
  }
}

TEST_F(LevelMapTest, RescueOfThePrincessIsSavedWhenThePopupAnnouncesIt) {
  LastMap::kind = static_cast<int>(PlayedLevel::Kind::Tower);
  PlayerProgress::PrincessTowerIntro = true;
  LevelSeries::tower.SetHighestWon(LevelSeries::tower.length);
  LevelSeries::tower.SetLastVisited(LevelSeries::tower.length);
  LevelSeries::tower.walksOnAfterWin = true;
  Open(50, 1, false);
  for (int tenths = 0; tenths < 100 && !PlayerProgress::PrincessSaved; ++tenths) Play(0.1);
  EXPECT_TRUE(PlayerProgress::PrincessSaved);
  EXPECT_TRUE(PopUp::Topmost());
}

TEST_F(LevelMapTest, RepeatedTapsInTheTowerDoNotTurnThePostmanBack) {
  LastMap::kind = static_cast<int>(PlayedLevel::Kind::Tower);
  PlayerProgress::PrincessTowerIntro = true;
  LevelSeries::tower.SetHighestWon(9);
  Open(OpensAfter::TowerSeason() * levelsInSeason, 1, false);
  Add<SoundManager>().Init();
  Play(2);
  EXPECT_FALSE(World::FindObject("Sound"));
  LevelButton(11).Click();  // this level is still locked
  EXPECT_TRUE(World::FindObject("Sound"));
  const auto hearsSteps = [] {
    return std::ranges::any_of(World::FindAll<AudioSource>(), [](const AudioSource* each) {
      return each->clip.starts_with("Player_Running");
    });
  };
  for (const int door : {7, 9}) {
    for (int taps = 0; taps < 60; ++taps) {
      LevelButton(door).Click();
      Play(0.1);
      if (taps == 1) EXPECT_TRUE(hearsSteps());
    }
    EXPECT_TRUE(LevelInfoPanel::Instance()->IsPanelOpen()) << door;
    EXPECT_FALSE(hearsSteps());
    World::FindObject("CloseBtn")->Get<Button>()->Click();
    Play(1);
  }
}

TEST_F(LevelMapTest, FirstDoorOfTheTowerCanBeTappedBeforeThePostmanArrives) {
  LastMap::kind = static_cast<int>(PlayedLevel::Kind::Tower);
  PlayerProgress::HintOpenShop = true;  // prevents the invitation to the shop
  Open(3, 3, false);
  Play(2.5);  // the view reaches the door
  EXPECT_FALSE(LevelButton(1).IsInteractable());
  LevelButton(1).OnPointerClick({});
  Play(3);
  EXPECT_TRUE(LevelInfoPanel::Instance()->IsPanelOpen());
}

TEST_F(LevelMapTest, RescuedCharactersInviteToTheShop) {
  struct Case {
    int completed;
    bool knowsShop, knowsSkills, isPrincessFree;
    const char* host;
  };
  for (const Case& each : {Case{2, false, false, false, nullptr}, Case{3, false, false, false, "keeper"},
                           Case{15, true, false, false, nullptr}, Case{16, true, false, false, "mage"},
                           Case{16, true, true, false, nullptr}, Case{50, true, true, true, "princess"}}) {
    SCOPED_TRACE(each.completed);
    ResetGame();
    PlayerProgress::HintOpenShop = each.knowsShop;
    PlayerProgress::HintOpenSkills = each.knowsSkills;
    PlayerProgress::PrincessSaved = each.isPrincessFree;
    Open(each.completed, each.completed, false);
    LevelButton(std::min(each.completed + 1, 50)).OnPointerClick({});
    Play(3);
    const SceneObject& invitation = World::Find<ShopInvitation>()->Object();
    SceneObject& overlay = *invitation.Find("overlay");
    ASSERT_EQ(overlay.ActiveSelf(), each.host != nullptr);
    if (!each.host) continue;
    EXPECT_FALSE(LevelInfoPanel::Instance()->IsPanelOpen());
    for (const auto feed : {Input::FeedDown, Input::FeedUp}) {
      feed(0, Screen::Size() / 2);
      Play(0.1);
    }
    for (const char* part : {"friends", "speeches"})
      EXPECT_TRUE(invitation.Find(part)->Find(each.host)->ActiveSelf()) << part;
  }
}

TEST_F(LevelMapTest, AdBoardShowsOneGameAfterAnother) {
  Storage::SetInt("QyxGamesAds", 77);  // too high, so the board starts with the last game of its list
  Open(3, 3, false);
  Play(3);
  SceneObject& board = *World::FindObject("Board");
  const Label& name = *board.GetInChildren<Label>(true);
  EXPECT_EQ(name.Text(), "The Wrenhaven");
  board.Get<Button>()->Click();
  EXPECT_EQ(name.Text(), "The Fernsway");
  EXPECT_EQ(Storage::GetInt("QyxGamesAds"), 0);
}

TEST_F(LevelMapTest, LetterBoxAlwaysOpensTheRatingPopup) {
  Open(3, 3, false);
  Play(3);
  for (int times = 0; times < 2; ++times) {
    World::FindObject("LetterBox")->Get<Button>()->Click();
    Play(1);
    ASSERT_TRUE(World::FindObject("rateUs"));
    World::FindObject("yesBtn")->Get<Button>()->Click();
    Play(1);
    EXPECT_FALSE(PopUp::Topmost());
    EXPECT_TRUE(PlayerProgress::RateUsClicked);
  }
}

TEST_F(LevelMapTest, AsksForARatingAfterAVictoryButNotAfterAnAd) {
  struct Visit {
    int won;
    bool justWon, afterAd;
    bool asks;
  };
  for (const std::vector<Visit>& visits :
       {std::vector<Visit>{{4, true, false, false}, {5, true, false, true}, {6, true, false, false}},
        {{5, true, true, false}, {5, false, false, false}, {6, true, true, false}, {7, true, false, true}},
        {{10, true, true, false}, {11, true, false, true}, {12, true, false, false}}}) {
    ResetGame();
    for (const Visit& each : visits) {
      World::Reset();
      Scenes::Reset();
      ScenesLoader::IsComingFromAd = each.afterAd;
      Open(each.won, each.won, each.justWon);
      EXPECT_EQ(PopUp::Topmost() != nullptr, each.asks) << each.won;
    }
  }
  ScenesLoader::IsComingFromAd = false;
}

// The popup may appear under a finger that is about to tap "Next". That tap must not open the store, which
// would leave the game.
TEST_F(LevelMapTest, PopupThatOpensByItselfIgnoresTapsAtFirst) {
  Open(5, 5, true);
  Play(0.8);
  EXPECT_FALSE(HearsFingers("yesBtn"));
  Play(0.2);
  EXPECT_TRUE(HearsFingers("yesBtn"));
  World::FindObject("cancelBtn")->Get<Button>()->Click();
  Play(1);
  World::FindObject("LetterBox")->Get<Button>()->Click();  // opened by the player
  Play(0.4);
  EXPECT_TRUE(HearsFingers("yesBtn"));
}

TEST_F(LevelMapTest, FeastAfterTheLastLevelFadesWithItsPanel) {
  Open(300, 300, true);
  PopUp& popup = *PopUp::Topmost();
  const std::vector<SpriteRenderer*> feast = popup.Object().GetAllInChildren<SpriteRenderer>();
  ASSERT_FALSE(feast.empty());
  for (const SpriteRenderer* each : feast) EXPECT_LT(each->Alpha(), 1) << each->Object().name;
  Play(1.5);
  for (const SpriteRenderer* each : feast) EXPECT_EQ(each->Alpha(), 1) << each->Object().name;
  popup.ClosePopup();
  Play(0.3);
  ASSERT_TRUE(popup.background->ActiveSelf());  // it is still shrinking, invisibly
  for (const SpriteRenderer* each : feast) EXPECT_EQ(each->Alpha(), 0) << each->Object().name;
}

// On a six-inch phone, a fingertip covers 135 units.
TEST_F(LevelMapTest, LevelsAndChestsAreLargeEnoughForAFingertip) {
  Open(0, 0, false);
  Play(3);
  MapReferences& map = *World::Find<MapReferences>();
  const auto isHit = [](SceneObject& drawn, Vec2 aside, const SceneObject& button) {
    const SceneObject* hit =
        Interface::ElementAt(drawn.GetInParents<Canvas>()->ToPixels(drawn.Position() + aside));
    return hit == &button;
  };
  for (int level = 1; level <= 50; ++level) {
    SceneObject& marker = *World::FindObject("Level " + std::to_string(level));
    map.ScrollTo(marker.LocalPosition().x, 0);
    Play(0.05);
    for (const Vec2 aside : {Vec2{}, Vec2{-66, 0}, Vec2{66, 0}, Vec2{0, -66}, Vec2{0, 30}})
      EXPECT_TRUE(isHit(marker, aside, marker)) << level << ": " << aside.x << ", " << aside.y;
    SceneObject& chest = *marker.Find("Chest");
    if (!chest.ActiveSelf()) continue;
    for (const Vec2 aside : {Vec2{}, Vec2{-66, 0}, Vec2{66, 0}, Vec2{0, 95}})
      EXPECT_TRUE(isHit(chest, aside, chest)) << level << "'s chest: " << aside.x << ", " << aside.y;
  }
}

TEST_F(LevelMapTest, SpeechBubbleOfTheLastLevelStaysInView) {
  Open(0, 0, false);
  Play(3);
  World::FindObject("Level 50")->Get<Level>()->TellWhyLocked();
  Play(1);
  const UiFrame& land = *World::Find<MapReferences>()->mapContent;
  for (const Vec2 corner : World::FindObject("Bubble")->Find("Speech")->Get<UiFrame>()->WorldCorners())
    EXPECT_TRUE(land.ContainsWorld(corner)) << corner.x;
}

TEST_F(LevelMapTest, ButtonOfAnExpiredOfferDisappears) {
  constexpr std::int64_t now = 739'000LL * 24 * 3600, twoDays = 2 * 24 * 3600;
  Time::SetLocalTicks(now * Time::ticksPerSecond);
  Storage::SetString("strike_pack_1FoundAt", std::to_string(now));
  Open(20, 20, false);
  SceneObject& button = *World::FindObject("OffersBtn");
  EXPECT_TRUE(button.ActiveSelf());
  Time::SetLocalTicks((now + twoDays) * Time::ticksPerSecond);
  button.GetInChildren<Button>()->Click();
  EXPECT_FALSE(button.ActiveSelf());
}

TEST_F(LevelMapTest, DailyRewardsHaveAButtonUntilBothAreClaimed) {
  Open(20, 20, false);
  Play(3);
  World::FindObject("DailyBtn")->Get<Button>()->Click();
  Play(1);
  World::FindObject("getRewardBtn")->Get<Button>()->Click();
  EXPECT_EQ(Storage::GetInt("TotalDailyClaimed"), 1);
  EXPECT_TRUE(World::FindObject("DailyBtn")) << "tomorrow's reward can still be claimed for a video";
  Play(1);
  DailyRewardsPopup::Instance()->OpenPopup();
  World::FindObject("nextDayBtn", true)->Get<VideoButton>()->watched.Raise();
  EXPECT_EQ(Storage::GetInt("TotalDailyClaimed"), 2);
  EXPECT_FALSE(World::FindObject("DailyBtn"));
  UIManager::ActivateAdTimers();  // as after a video for the gift
  AdRewardPopup::Instance()->Closing.Raise();
  EXPECT_FALSE(World::FindObject("DailyBtn")) << "there is nothing to claim until tomorrow";
}

TEST_F(LevelMapTest, PostmanHoldsTheWeaponThatIsTapped) {
  Open(3, 3, false);
  PlayerProgress& progress = *PlayerProgress::Instance();
  Play(3);
  LevelButton(4).Click();
  Play(2);
  SceneObject& figure = LevelInfoPlayerUI::Instance()->Object();
  EXPECT_TRUE(figure.Find("gun/Slot 1")->ActiveSelf());
  progress.Equip(progress.weaponsManager.Find(&Weapon::weaponType, "StoneCannonBazooka"_template), true);
  World::FindObject("Weapons")->Find("2")->Get<Button>()->Click();
  Play(1);
  EXPECT_FALSE(figure.Find("gun/Slot 1")->ActiveSelf());
  EXPECT_TRUE(figure.Find("gun/Slot 2")->ActiveSelf());
}

TEST_F(LevelMapTest, ObjectsOnTheMapAdjustToTheAspectRatio) {
  Screen::SetSize({1600, 1000});
  const Json text = Json::parse(R"({ "at": [100, 0], "fields": {
    "UITransformAdjust": { "variation": [50, 0], "scaleCorr": 3.2 }, "ParticleSystem": { "speed": 10 },
    "ParticleScaleAdjust": { "adjustSpeed": true } } })");
  SceneObject& mist = Instantiate(Template("mist", text, nullptr));
  World::KeepAcrossScenes(mist);
  Open(1, 1, false);
  EXPECT_NEAR(mist.LocalPosition().x, 80, 1e-9);
  EXPECT_NEAR(mist.LocalScale().x, 2 / 0.8, 1e-9);
  EXPECT_NEAR(mist.Get<ParticleSystem>()->speed.to, 8, 1e-9);
}

TEST_F(LevelMapTest, WorldMapDownloadsTheIslandOnANewPhone) {
  const TestFolder phone;
  Device::Open({{"packs", {{"Season_4_Pack", {{"seconds", 1}}}}}}, phone);
  LastMap::island = 3;
  Open(170, 170, false);
  Play(1);
  EXPECT_EQ(Scenes::Current(), "WorldMap");
  Play(3);
  EXPECT_EQ(Scenes::Current(), "LevelMap");
  Device::Open(Json::object(), {});
}

TEST_F(LevelMapTest, AMapThatCannotOpenLeadsBackToTheMenu) {
  ScenesLoader::CurrentScene = Scene::LevelMap;
  Scenes::Load("LevelMap");  // fails, because there is no PlayerProgress
  Play(2);
  EXPECT_EQ(Scenes::Current(), "MainMenu");
}

}  // namespace quill

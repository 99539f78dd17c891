#include "game/screens/map/world_map_manager.h"

#include "engine/assets/assets.h"
#include "engine/assets/scenes.h"
#include "engine/object/template.h"
#include "engine/widgets/swipe_manager.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/map/map_decorations.h"
#include "game/screens/map/map_life.h"
#include "tests/game/game_test.h"

namespace quill {

class WorldMapTest : public GameTest {
 protected:
  static void Open(int completedLevels) {
    ResetGame();
    Storage::SetInt("PassedLevels", completedLevels);
    PlayerProgress& progress = Add<PlayerProgress>();
    World::KeepAcrossScenes(progress.Object());
    progress.Init();
    Scenes::Load("WorldMap");
    Play(0.1);
  }
  static SceneObject& Find(const std::string& name) { return *World::FindObject(name); }
  static void Click(const std::string& name) { Find(name).GetInChildren<Button>()->Click(); }
};

TEST_F(WorldMapTest, AnIslandOpensEveryFiftyLevels) {
  const struct { int completed, open; } cases[] = {{0, 1}, {49, 1}, {50, 2}, {149, 3}, {249, 5}, {250, 6}};
  for (const auto& each : cases) {
    Open(each.completed);
    int open = 0;
    for (const SceneObject* page : Find("Islands").Children())
      for (const SceneObject* island : page->Children()) open += island->Get<WorldMapIsland>()->IsUnlocked;
    EXPECT_EQ(open, each.open) << each.completed;
  }
}

TEST_F(WorldMapTest, LockedIslandOpensAPopupAndAnOpenOneBecomesTheCurrentIsland) {
  Open(50);
  Click("Island 3");
  EXPECT_EQ(PopUp::Topmost()->Object().name, "Locked");
  Find("Menu").Get<SwipeManager>()->OnSwipeLeft.Raise();  // ignored behind a popup
  EXPECT_TRUE(Find("Page 1").ActiveSelf());
  EXPECT_TRUE(Find("Island 2").Find("Isle/New")->ActiveSelf());
  Click("Island 2");
  EXPECT_EQ(Storage::GetInt("CurrentIsland"), 1);
  EXPECT_TRUE(PlayerProgress::GetHintSeason(2));
}

TEST_F(WorldMapTest, HandPointsToTheNewSecondPageOnce) {
  Open(200);
  const SceneObject& second = *Find("Islands").Find("Page 2");
  EXPECT_FALSE(second.ActiveSelf());
  EXPECT_TRUE(Find("SwitchWorldMapButton").Find("Hand")->ActiveSelf());
  Click("SwitchWorldMapButton");
  EXPECT_TRUE(second.ActiveSelf());
  EXPECT_FALSE(Find("SwitchWorldMapButton").Find("Hand")->ActiveSelf());
  Scenes::Load("WorldMap");
  Play(0.1);
  EXPECT_TRUE(Find("Islands").Find("Page 2")->ActiveSelf());
}

TEST_F(WorldMapTest, TotemCountsDownToTheNextMana) {
  Open(16);
  PlayerProgress& progress = *PlayerProgress::Instance();
  progress.SetCurrentMana(3);
  Assets::Instantiate("MapTotem"_template, {.parent = &Find("Menu")});
  Play(30 - progress.ManaRechargeElapsed() + 0.5);
  EXPECT_EQ(Find("Mana").Find("Label")->Get<Label>()->Text(), "3/10");
  EXPECT_EQ(Find("Timer").Get<Label>()->Text(), "02:30");
  progress.SetCurrentMana(10);
  Play(0.1);
  EXPECT_EQ(Find("Timer").Get<Label>()->Text(), "Max");
}

// Each route takes two seconds. After the last route, the first one follows.
TEST_F(WorldMapTest, BirdFliesItsRoutesInOrder) {
  const Template sky("Sky", Json::parse(R"({ "children": {
    "Bird": { "fields": { "FollowRoute": { "routes": ["1", "2"] } } },
    "1": { "children": [{ "at": [0, 0] }, { "at": [1, 0] }, { "at": [2, 0] }, { "at": [3, 0] }] },
    "2": { "children": [{ "at": [0, 9] }, { "at": [1, 9] }, { "at": [2, 9] }, { "at": [3, 9] }] } } })"),
                     {});
  const SceneObject& bird = *Instantiate(sky).Find("Bird");
  Play(1);
  for (const double height : {0, 9, 0}) {
    EXPECT_EQ(bird.Position().y, height);
    Play(2);
  }
}

TEST_F(WorldMapTest, AnimatedObjectsStayNearTheirPosition) {
  constexpr double way = 50;
  for (const EnumName& motion : NamesOf(MapMotion{})) {
    const Template thing("Thing",
                         {{"at", {300, 200}},
                          {"fields",
                           {{"UiFrame", Json::object()},
                            {"Image", Json::object()},
                            {"MapLife", {{"motion", motion.name}, {"way", {way, 0}}, {"seconds", 0.7}}}}}},
                         {});
    const SceneObject& made = Instantiate(thing);
    bool hasMoved = false;
    for (int i = 0; i < 200; ++i) {
      const Affine before = made.World();
      Play(0.1);
      hasMoved = hasMoved || !(made.World() == before);
      ASSERT_LE(Distance(made.Position(), {300, 200}), way + 0.01) << motion.name;
    }
    EXPECT_TRUE(hasMoved) << motion.name;
  }
}

}  // namespace quill

#include "engine/assets/scenes.h"
#include "engine/physics/body.h"
#include "engine/ui/controls.h"
#include "engine/ui/interface.h"
#include "game/play/shots/projectile.h"
#include "game/profile/progress/level_series.h"
#include "game/services/ads/ads_manager.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class DebugManagerTest : public PlayerTest {
 protected:
  void Click(const char* button, const char* typed = nullptr) const {
    panel.SetActive(true);
    const SceneObject& row = *panel.Find(std::string("Columns/") + button);
    if (typed) row.GetInChildren<TextField>()->SetText(typed);
    row.GetInChildren<Button>()->Click();
    panel.SetActive(false);
  }

  SceneObject& panel = *Assets::Instantiate("DebugManager"_template)->Find("Edges/debugPanel");
};

TEST_F(DebugManagerTest, ButtonsGiveAndTakeStars) {
  LevelSeries::islands.Record(1, 0.34f);
  Click("Goods/add10StarsBtn");
  EXPECT_EQ(LevelSeries::islands.Stars(), 11);
  Click("Goods/add10StarsBtn");
  EXPECT_EQ(LevelSeries::islands.Stars(), 21);
  Click("Goods/resetStarsBtn");
  EXPECT_EQ(LevelSeries::islands.Stars(), 0);
  EXPECT_EQ(LevelSeries::islands.HighestWon(), 7);
}

TEST_F(DebugManagerTest, ButtonsOfThePanelCanBeClickedInTheShop) {
  for (SceneObject* each : {&panel.Root(), &PlayerProgress::Instance()->Object()})
    World::KeepAcrossScenes(*each);
  Scenes::Load("Shop");
  Play(2);
  panel.SetActive(true);
  Play(0.1);
  for (const char* button : {"unlockItemsBtn", "resetDailyBtn", "removeDebugBtn"}) {
    Vec2 at;
    std::string reason;
    EXPECT_TRUE(Interface::FindClickPoint(button, at, reason)) << button << ": " << reason;
  }
}

TEST_F(DebugManagerTest, ForceOfShotsCanBeChangedInThePanel) {
  Enter();
  const auto speed = [&] {
    Shoot({8, 2});
    const Ref<Projectile> shot = World::Find<Projectile>();
    const double result = shot->Get<Body>()->Velocity().Length();
    shot->Object().DestroyNow();
    Run(2);
    return result;
  };
  const double usual = speed();
  Click("Player/forceBtn", "1.5");
  EXPECT_GT(speed(), 1.3 * usual);
  Click("Player/forceBtn", "much");
  EXPECT_NEAR(speed(), usual, 1);
}

TEST_F(DebugManagerTest, SkippedVideoGivesItsRewardAfterASecond) {
  AdsManager& ads = Add<AdsManager>();
  int paid = 0;
  Click("Rewards, ads/skipAdsBtn");
  for (const int expected : {1, 1, 2}) {
    ads.ShowRewardedVideoWithCallback([&](bool success) { paid += success; });
    Play(1.1);
    EXPECT_EQ(paid, expected);
    Click("Rewards, ads/_editorAdAvailable");  // toggles whether an ad is available
  }
}

}  // namespace quill

#include "game/screens/rewards/gold_for_video.h"

#include "game/profile/progress/level_series.h"
#include "game/screens/rewards/ad_rewards_controller.h"
#include "game/ui/panels/money_ui_manager.h"
#include "tests/game/play/display/level_ui_test.h"

namespace quill {

TEST_F(LevelUiTest, VideoInThePauseMenuGivesGoldAndKeepsTheLevelPaused) {
  LevelSeries::islands.SetHighestWon(3);
  Open();
  Click("PauseBtn");
  Run(1);
  Click("WatchAdBtn");
  Run(0.1);
  EXPECT_TRUE(ui->Find("Veil/Veil")->ActiveSelf())
      << "the player must not leave while the video loads, or its reward would be lost";
  Run(3);
  EXPECT_FALSE(ui->Find("Veil/Veil")->ActiveSelf());
  EXPECT_EQ(Progress().Gold(), 200);
  Button& accept = *AdRewardsController::Instance()->Object().Find("chestCanvas/closeBtn")->Get<Button>();
  accept.Click();
  Run(0.1);
  EXPECT_FALSE(accept.IsInteractable());
  EXPECT_EQ(accept.State(), ButtonState::Normal) << "the button must not turn gray while it fades out";
  Run(1);
  EXPECT_TRUE(Time::IsStopped());
  const Button& next = ButtonNamed("WatchAdBtn");
  EXPECT_FALSE(next.IsInteractable()) << "the next video must be unavailable for a while";
  EXPECT_EQ(next.GetInChildren<Label>()->Object().LocalScale(), (Vec2{1, 1}))
      << "the button must show the waiting time";
  Click("ResumeBtn");
  EXPECT_FALSE(Time::IsStopped());
  EXPECT_TRUE(MoneyUIManager::AreCountersHidden());
}

}  // namespace quill

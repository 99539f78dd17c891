#include "game/ui/panels/ui_manager.h"

#include "engine/assets/assets.h"
#include "engine/frame.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/panels/money_ui_manager.h"
#include "tests/game/game_test.h"

namespace quill {

class ScreenServicesTest : public GameTest {
 protected:
  static constexpr std::int64_t second = Time::ticksPerSecond, today = 639'032'400'000'000'000;

  ScreenServicesTest() {
    Add<PlayerProgress>().Init();
    canvas = Assets::Instantiate("ScreenCanvas"_template);
  }
  SceneObject* canvas;
};

TEST_F(ScreenServicesTest, NextVideoIsOfferedOnlyAfterACooldown) {
  struct Case {
    const char* name;
    int secondsLater;
    const char* shown;  // empty: the waiting time is over
  };
  const Case cases[] = {
      {"half a minute", 30, "01:29"},
      {"the last second", 119, "00:00"},
      {"two minutes", 120, ""},
      {"the clock was set back", -3600, ""},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    Time::SetLocalTicks(today);
    Assets::Instantiate("InputVeil"_template, {.parent = canvas});
    UIManager::ActivateAdTimers();
    Time::SetLocalTicks(today + each.secondsLater * second);
    int ends = 0;
    UIManager::resetTimer.Add([&] { ++ends; });
    Play(0.05);
    EXPECT_EQ(ends, each.shown[0] ? 0 : 1);  // raised even if no label shows the countdown
    Label& text = canvas->Find("Edges")->Add<Label>();
    UIManager::UpdateTimer({text});
    UIManager::UpdateTimer({text});
    EXPECT_EQ(UIManager::IsTimerActive(), each.shown[0] != 0);
    if (each.shown[0]) {
      EXPECT_EQ(text.Text(), each.shown);
    }
    UIManager::resetTimer.Clear();
    UIManager::Instance()->Object().DestroyNow();
  }
}

TEST_F(ScreenServicesTest, HiddenCountersCatchUpWhenShown) {
  SceneObject& money = *Assets::Instantiate("CurrencyBar"_template, {.parent = canvas});
  const Label& gold = *money.Find("Gold")->GetInChildren<Label>(true);
  money.SetActive(false);  // as during a greeting in the shop
  PlayerProgress::Instance()->Give({.gold = 500});
  Play(2);
  money.SetActive(true);
  Play(2);
  EXPECT_EQ(gold.Text(), "500");
}

TEST_F(ScreenServicesTest, InputStaysBlockedForTheLongestRequest) {
  const SceneObject& veil = *Assets::Instantiate("InputVeil"_template, {.parent = canvas})->Find("Veil");
  UIManager::DisableUI(1);
  UIManager::DisableUI(0.2);
  RunFrame(2);  // a long frame, as on a slow phone
  Play(0.8);
  EXPECT_TRUE(veil.ActiveSelf());
  Play(0.2);
  EXPECT_FALSE(veil.ActiveSelf());
}

TEST_F(ScreenServicesTest, CountersEndAtTheExactAmount) {
  Assets::Instantiate("CurrencyBar"_template, {.parent = canvas});
  Play(0.1);
  MoneyUIManager& bar = *MoneyUIManager::Instance();
  PlayerProgress& progress = *PlayerProgress::Instance();
  const Label& gold = *canvas->Find("CurrencyBar(Clone)/Gold/Label")->Get<Label>();
  progress.Give({.gold = 1000});
  Play(0.2);
  progress.Give({.gold = 234});
  Play(2);
  EXPECT_EQ(gold.Text(), "1,234");

  bar.ShowButtons(false, false);
  progress.Give({.gold = -1000});
  Play(2);
  EXPECT_EQ(gold.Text(), "1,234");
  const ScopedHold pause = Time::Stop();
  bar.ShowButtons(true, false);
  Play(2);
  EXPECT_EQ(gold.Text(), "234");
}

}  // namespace quill

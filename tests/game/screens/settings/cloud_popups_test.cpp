#include "engine/assets/assets.h"
#include "engine/input/input.h"
#include "engine/render/screen.h"
#include "engine/ui/interface.h"
#include "game/services/phone/play_cloud_data_manager.h"
#include "tests/game/game_test.h"

namespace quill {

namespace {

void Tap(const char* button) {
  Vec2 at;
  std::string reason;
  ASSERT_TRUE(Interface::FindClickPoint(button, at, reason)) << button << ": " << reason;
  const Vec2 fromTop{at.x, Screen::Size().y - at.y};
  Input::FeedDown(0, fromTop);
  Input::FeedUp(0, fromTop);
  for (int i = 0; i < 3; ++i) RunFrame(0.02);
}

}  // namespace

// "New game" throws the old one away, and lies where the finger has just been.
TEST_F(GameTest, ASecondTapAnswersNothingUnread) {
  using PlayCloudDataManager::questions;
  const struct {
    TemplateName popup;
    std::function<Completion<>()>& ask;
    const char *first, *second;
  } cases[]{
      {"SavedGamesPopup"_template, questions.fetchOldGame, "newGameBtn", "confirmNewGameBtn"},
      {"NewVersionAvailablePopup"_template, questions.updateFirst, "noBtn", "confirmNoBtn"},
  };
  SceneObject* canvas = Assets::Instantiate("ScreenCanvas"_template);
  for (const auto& each : cases) {
    const Ref<SceneObject> popup = Assets::Instantiate(each.popup, {.parent = canvas});
    const Completion<> answer = each.ask();
    Play(1);
    Tap(each.first);
    Play(0.3);
    Tap(each.second);
    EXPECT_FALSE(answer.HasEnded()) << each.popup;
    Play(1);
    Tap(each.second);
    EXPECT_TRUE(answer.HasEnded()) << each.popup;
    Play(2);
    if (popup) popup->DestroyNow();
  }
}

}  // namespace quill

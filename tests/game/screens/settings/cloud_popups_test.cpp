#include "engine/assets/assets.h"
#include "engine/frame.h"
#include "engine/input/input.h"
#include "engine/render/screen.h"
#include "engine/ui/interface.h"
#include "game/services/phone/play_cloud_data_manager.h"
#include "tests/game/game_test.h"

namespace quill {

namespace {

Vec2 ButtonPosition(const char* button) {
  Vec2 at;
  std::string reason;
  EXPECT_TRUE(Interface::FindClickPoint(button, at, reason)) << button << ": " << reason;
  return {at.x, Screen::Size().y - at.y};
}

void Tap(Vec2 place) {
  Input::FeedDown(0, place);
  Input::FeedUp(0, place);
  for (int i = 0; i < 3; ++i) RunFrame(0.02);
}

}  // namespace

// Confirming "New game" deletes the saved game, so repeated taps on that button must not confirm it.
TEST_F(GameTest, RepeatedTapsDoNotConfirmAQuestion) {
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
    const Vec2 finger = ButtonPosition(each.first);
    for (int tap = 0; tap < 4; ++tap) {
      Tap(finger);
      Play(1);
    }
    EXPECT_FALSE(answer.HasEnded()) << each.popup;
    Tap(finger);
    Play(1);
    Tap(ButtonPosition(each.second));
    EXPECT_TRUE(answer.HasEnded()) << each.popup;
    Play(2);
    if (popup) popup->DestroyNow();
  }
}

}  // namespace quill

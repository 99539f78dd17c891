#include "engine/assets/assets.h"
#include "engine/ui/button.h"
#include "game/services/phone/play_cloud_data_manager.h"
#include "tests/game/game_test.h"

namespace quill {

// "New game" throws the old one away, and lies where the finger has just been.
TEST_F(GameTest, ASecondTapAnswersNothingUnread) {
  using PlayCloudDataManager::questions;
  const struct {
    TemplateName popup;
    std::function<Completion<>()>& ask;
    const char *first, *second;
  } cases[]{
      {"SavedGamesPopup"_template, questions.fetchOldGame, "panel1/newGameBtn", "panel2/confirmNewGameBtn"},
      {"NewVersionAvailablePopup"_template, questions.updateFirst, "content/initialElements/noBtn",
       "content/confirmationElements/confirmNoBtn"},
  };
  SceneObject* canvas = Assets::Instantiate("ScreenCanvas"_template);
  for (const auto& each : cases) {
    const SceneObject& popup = *Assets::Instantiate(each.popup, {.parent = canvas})->Find("background");
    const Completion<> answer = each.ask();
    Play(1);
    popup.Find(each.first)->Get<Button>()->Click();
    Play(0.3);
    popup.Find(each.second)->Get<Button>()->Click();
    EXPECT_FALSE(answer.HasEnded()) << each.popup;
    Play(1);
    popup.Find(each.second)->Get<Button>()->Click();
    EXPECT_TRUE(answer.HasEnded()) << each.popup;
  }
}

}  // namespace quill

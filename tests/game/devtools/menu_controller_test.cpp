#include "game/devtools/menu_controller.h"

#include "engine/assets/assets.h"
#include "engine/time/clock.h"
#include "game/play/course/level_loader.h"
#include "game/ui/scenes/scenes_loader.h"
#include "tests/game/game_test.h"

namespace quill {

TEST_F(GameTest, DeveloperMenuOnlyStartsExistingLevels) {
  Assets::Instantiate("LoadingScreen"_template);
  SceneObject& idle = SceneObject::Create("Loader");
  idle.SetActive(false);  // an active loader would load a level
  idle.Add<LevelLoader>();
  SceneObject& menu =
      *Assets::Instantiate("LevelMenu"_template, {.parent = Assets::Instantiate("ScreenCanvas"_template)});
  Play(0.1);
  const auto click = [&](const char* path) { menu.Find(path)->Get<Button>()->Click(); };
  click("menuBtn");
  EXPECT_TRUE(Time::IsStopped());
  for (const char* nonsense : {"", "three", "999", "0"}) {
    menu.Find("menu/Panel/Buttons/Start/inputLevel")->Get<TextField>()->SetText(nonsense);
    click("menu/Panel/Buttons/Start/startLevelButton");
    EXPECT_TRUE(Time::IsStopped()) << nonsense;
  }
  click("menu/Panel/Buttons/backBtn");
  EXPECT_FALSE(Time::IsStopped());
}

}  // namespace quill

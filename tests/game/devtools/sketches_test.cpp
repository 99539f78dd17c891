#include "game/devtools/sketches.h"

#include "engine/render/draw_list.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/level/level_progression.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class SketchesTest : public PlayerTest {
 protected:
  static int Drawn() {
    DrawList list;
    list.Begin({{0, 0}, Screen::Size()});
    Sketches::Instance()->Draw(list);
    return list.TriangleCount();
  }
};

TEST_F(SketchesTest, ShootersShowWhereTheirShotsMayLand) {
  Enter();
  Add<LevelProgression>().IsInitialized = true;
  Sketches::Show(true);
  for (const TemplateName& name : {"Archer"_template, "Crossbowman"_template, "Cannoneer"_template,
                                   "Mortar"_template, "ZombieCannoneer"_template, "ArmoredCar"_template}) {
    SceneObject& shooter = *Assets::Instantiate(name, {.position = Vec2{20, -10}});
    Drawn();  // must also work before the weapon is in hand
    Run(0.1);
    shooter.GetInChildren<EnemyController>()->ForceAlert();
    Run(5);
    EXPECT_GT(Drawn(), 0) << name;
    shooter.DestroyNow();
    EXPECT_EQ(Drawn(), 0) << name;
  }
}

TEST_F(SketchesTest, PersistAcrossScenesUntilSwitchedOff) {
  for (int time = 0; time < 2; ++time) {
    Sketches::Show(true);
    Sketches::Show(true);
    World::DestroyScene();
    EXPECT_TRUE(Sketches::AreShown());
    Sketches::Show(false);
    EXPECT_FALSE(Sketches::AreShown());
  }
}

}  // namespace quill

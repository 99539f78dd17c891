#include "game/devtools/debug_overlay.h"

#include "engine/render/draw_list.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/level/level_progression.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class DebugOverlayTest : public PlayerTest {
 protected:
  static int Drawn() {
    DrawList list;
    list.Begin({{0, 0}, Screen::Size()});
    DebugOverlay::Instance()->Draw(list);
    return list.TriangleCount();
  }
};

TEST_F(DebugOverlayTest, ShootersShowWhereTheirShotsMayLand) {
  Enter();
  Add<LevelProgression>().IsInitialized = true;
  DebugOverlay::Show(true);
  for (const TemplateName& name : {"Archer"_template, "Crossbowman"_template, "Cannoneer"_template,
                                   "Mortar"_template, "ZombieCannoneer"_template, "ArmoredCar"_template}) {
    SceneObject& shooter = *Assets::Instantiate(name, {.position = Vec2{20, -10}});
    Drawn();  // drawing must also work before the weapon is in the enemy's hand
    Run(0.1);
    shooter.GetInChildren<EnemyController>()->ForceAlert();
    Run(5);
    EXPECT_GT(Drawn(), 0) << name;
    shooter.DestroyNow();
    EXPECT_EQ(Drawn(), 0) << name;
  }
}

TEST_F(DebugOverlayTest, OverlayStaysAcrossScenesUntilSwitchedOff) {
  for (int time = 0; time < 2; ++time) {
    DebugOverlay::Show(true);
    DebugOverlay::Show(true);
    World::DestroyScene();
    EXPECT_TRUE(DebugOverlay::IsShown());
    DebugOverlay::Show(false);
    EXPECT_FALSE(DebugOverlay::IsShown());
  }
}

}  // namespace quill

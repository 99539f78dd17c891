#include "engine/render/sprite_renderer.h"
#include "game/projectiles/projectile.h"
#include "tests/game/player/player_test.h"

namespace quill {

class AimingTest : public PlayerTest {
 protected:
  AimingTest() {
    PlayerWeapon::Shot.Clear();
    PlayerWeapon::Shot.Add([this](SceneObject* fired) { shot = fired; });
  }
  ~AimingTest() override { PlayerWeapon::Shot.Clear(); }

  std::vector<Vec2> Dots() const {
    std::vector<Vec2> dots;
    const SceneObject* path = World::FindObject("Path");  // nothing while it is hidden
    if (!path) return dots;
    for (const SceneObject* each : path->Children())
      if (each->Get<SpriteRenderer>()->color.a > 0) dots.push_back(each->Position());
    return dots;
  }

  Ref<SceneObject> shot;
};

TEST_F(AimingTest, TheShotFliesAlongTheDots) {
  Enter();
  Player().GOD_MODE = true;
  for (int i = 0; i < 200; ++i) {
    SCOPED_TRACE(i);
    Player().Ammo[0] = 1;
    const Vec2 from{Random::Range(-20.0, 20.0), Random::Range(-8.0, 8.0)};
    const Vec2 pull = FromAngle(Random::Range(-15.0, 89.0)) * Random::Range(6.2, 14.0);
    Press(from);
    // A flick or a slow pull: he may still be turning when the finger leaves.
    const int steps = Random::Range(1, 20);
    for (int step = 1; step <= steps; ++step) Pull(from - pull * (static_cast<double>(step) / steps));
    const std::vector<Vec2> dots = Dots();
    
    Release(from - pull);
    ASSERT_GT(dots.size(), 2u);
    ASSERT_TRUE(shot);

    std::vector<double> misses(dots.size(), 100);
    for (int step = 0; step < 50 && shot && shot->ActiveInHierarchy(); ++step) {
      for (std::size_t dot = 0; dot < dots.size(); ++dot)
        misses[dot] = std::min(misses[dot], Distance(dots[dot], shot->Position()));
      RunFrame(frame);
    }
    // An obstacle ends a path where the shot's tip is, not its middle.
    const bool endsEarly = dots.size() < 12;
    for (std::size_t dot = 0; dot + endsEarly < dots.size(); ++dot) EXPECT_LT(misses[dot], 0.15) << dot;
    if (shot) shot->DestroyNow();
    Run(0.5);
  }
}

}  // namespace quill

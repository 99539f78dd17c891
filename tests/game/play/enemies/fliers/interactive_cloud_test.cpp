#include "game/play/enemies/fliers/interactive_cloud.h"

#include "engine/physics/body.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class CloudTest : public PlayerTest {};

TEST_F(CloudTest, StrikesOnceAndDestroysShotsUntilItCalmsDown) {
  Enter();
  InteractiveCloud& cloud =
      *Assets::Instantiate("InteractiveCloud"_template, {.position = Vec2{0, 8}})->Get<InteractiveCloud>();
  Run(0.1);
  const int health = Player().healthPoints;
  cloud.Damage({});
  Run(0.5);
  cloud.Damage({});
  Run(4);
  EXPECT_EQ(Player().healthPoints, health - 20);

  const auto fire = [] {
    const Ref<SceneObject> shot =
        Assets::Instantiate("Rocket"_template, {.position = Vec2{-10, 4}, .active = true});
    shot->Get<Body>()->SetGravityScale(0);
    PlayerWeapon::Shot.Raise(shot.Get());
    Run(0.7);
    return shot && shot->ActiveInHierarchy();
  };
  EXPECT_FALSE(fire());
  Run(9);
  EXPECT_TRUE(fire());
}

TEST_F(CloudTest, EnergyShieldAbsorbsTheCloudsLightning) {
  Enter();
  Assets::Instantiate("EnergyShield"_template, {.position = Player().Object().Position() + Vec2{0, 3}});
  auto& cloud = *Assets::Instantiate("InteractiveCloud"_template, {.position = Vec2{0, 8}});
  Run(0.1);
  const int health = Player().healthPoints;
  cloud.Get<InteractiveCloud>()->Damage({});
  Run(5);
  EXPECT_EQ(Player().healthPoints, health);
}

}  // namespace quill

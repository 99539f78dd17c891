#include "game/play/devices/traps/explosive_barrel.h"

#include "engine/physics/body.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class ExplosiveBarrelTest : public PlayerTest {
 protected:
  static ExplosiveBarrel& Barrel(double x = 0) {
    return *Assets::Instantiate("ExplosiveBarrel"_template, {.position = Vec2{x, -10}})
                ->Get<ExplosiveBarrel>();
  }
};

TEST_F(ExplosiveBarrelTest, HardImpactLightsTheFuse) {
  struct Case {
    double sensitivity, speed, mass;
    const char* name;
    bool lights;
  };
  for (const Case& each : std::vector<Case>{{1, 12, 10, "Crate", false},
                                            {1, 12, 11, "Crate", true},
                                            {1, 10, 90, "Crate", false},
                                            {2, 6, 11, "Crate", true},
                                            {1, 40, 40, "Bow arm", false}}) {
    ExplosiveBarrel& barrel = Barrel();
    barrel.sensitivity = each.sensitivity;
    SceneObject& other = SceneObject::Create(each.name);
    Contact knock;
    knock.speed = each.speed;
    knock.otherBody = other.Add<Body>();
    knock.otherBody->SetMass(each.mass);
    barrel.OnContact(knock);
    other.DestroyNow();
    Run(1.45);
    EXPECT_TRUE(barrel.Object().ActiveSelf());
    Run(0.1);
    EXPECT_EQ(!barrel.Object().ActiveSelf(), each.lights) << each.speed << " x " << each.mass;
    barrel.Object().DestroyNow();
    Run(0.3);  // else its explosion would light the next barrel
  }
}

TEST_F(ExplosiveBarrelTest, ExplosionLightsTheNextBarrelThroughAWall) {
  Assets::Instantiate("FirstGround"_template);
  ExplosiveBarrel &first = Barrel(0), &near = Barrel(4), &far = Barrel(10.5);
  Assets::Instantiate("StoneBlock"_template, {.position = Vec2{7.5, -8.5}});
  Run(0.1);
  first.Damage({});
  Run(0.1);
  EXPECT_FALSE(first.Object().ActiveSelf());
  EXPECT_FALSE(near.Object().ActiveSelf());
  EXPECT_TRUE(far.Object().ActiveSelf());
  Run(1.6);
  EXPECT_FALSE(far.Object().ActiveSelf());
}

}  // namespace quill

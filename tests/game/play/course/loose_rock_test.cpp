#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/terrain.h"
#include "game/base/layer.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

using LooseRockTest = PlayerTest;

TEST_F(LooseRockTest, RockFallsWithItsEarthAndCarriesWhatIsOnIt) {
  Enter();
  const SceneObject& boulder = *Assets::Instantiate("IndestrRock1"_template, {.position = Vec2{-15, -10}});
  const SceneObject& lying = *Assets::Instantiate("IndestrRock1"_template, {.position = Vec2{-15, -6.2}});
  const SceneObject& inTheAir = *Assets::Instantiate("IndestrRock1"_template, {.position = Vec2{-15, 10}});
  SceneObject& sign = *Assets::Instantiate("Scenery"_template, {.position = Vec2{-15, -2.2}});
  sign.Get<SpriteRenderer>()->sprite = Sprites::Find("objects/decor/sign-leg");
  SceneObject& ball = SceneObject::Create("Ball");
  ball.SetPosition({-15, -9});
  ball.Add<HingeJoint>();
  Run(0.2);
  const auto dig = [](double x) {
    Terrain::ApplyStamp({}, {x, -10}, {12, 12}, 0, StampMode::Cut, Layer::allGround);
  };
  dig(-20);
  Run(1);
  EXPECT_EQ(boulder.Position().y, -10) << "the boulder must not fall while half of it still lies on earth";
  dig(-14);
  Run(1);
  EXPECT_LT(boulder.Position().y, -11);
  EXPECT_LT(lying.Position().y, -7);
  EXPECT_LT(sign.Position().y, -3);
  EXPECT_EQ(ball.Get<HingeJoint>()->ConnectedBody(), boulder.Get<Body>());
  EXPECT_EQ(inTheAir.Position().y, 10);
}

}  // namespace quill

#include "engine/render/sprite_renderer.h"
#include "engine/terrain/terrain.h"
#include "game/base/layer.h"
#include "game/play/structures/explodable.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

using SceneryTest = PlayerTest;

TEST_F(SceneryTest, SwingsWhenAShotPassesAndFallsWithItsGround) {
  Enter();
  const auto put = [](Vec2 place, double turn, const char* picture = "objects/decor/sign-leg") {
    SceneObject* made = Assets::Instantiate("Scenery"_template, {.position = place});
    made->Get<SpriteRenderer>()->sprite = Sprites::Find(picture);
    made->SetAngle(turn);
    return made;
  };
  const SceneObject* sign = put({-15, -10}, 0);
  const SceneObject* hanging = put({-12, -5}, 180);
  const Ref<const SceneObject> object(sign), box = put({-14, -8.5}, 0, "objects/signs-101/matchbox");
  Run(0.2);
  EXPECT_EQ(sign->Angle(), 0);

  Shoot({14, 0});
  double widest = 0, widestHanging = 0;
  for (int i = 0; i < 50; ++i) {
    Run(frame);
    widest = std::max(widest, std::abs(SignedAngle(sign->Angle())));
    widestHanging = std::max(widestHanging, std::abs(SignedAngle(hanging->Angle() - 180)));
  }
  EXPECT_NEAR(widest, 10, 3);
  EXPECT_NEAR(widestHanging, 10, 3);
  EXPECT_EQ(sign->Angle(), 0);
  EXPECT_EQ(hanging->Angle(), 180);

  Terrain::ApplyStamp({}, {-15, -10}, {6, 6}, 0, StampMode::Cut, Layer::allGround);
  Run(0.3);
  EXPECT_GT(sign->Position().y, -9);
  Run(2);
  EXPECT_FALSE(object);
  EXPECT_FALSE(box) << "scenery must fall, too, if its pivot is at its center instead of its foot";
}

TEST_F(SceneryTest, FliesOffWhenThePlankThatCarriesItBreaks) {
  Enter();
  SceneObject* plank = Assets::Instantiate("WoodBeam"_template, {.position = Vec2{-15, 0}});
  const Ref<SceneObject> sign = Assets::Instantiate("Scenery"_template, {.position = Vec2{-15, 0.5}});
  auto* picture = sign->Get<SpriteRenderer>();
  picture->sprite = Sprites::Find("objects/decor/sign-leg");
  picture->color.a = 0.5;
  sign->SetParent(plank);
  Run(0.2);
  plank->Get<Explodable>()->BreakInHalves();
  Run(0.3);
  ASSERT_TRUE(sign);
  EXPECT_GT(sign->Position().y, 2);
  EXPECT_EQ(picture->color.a, 0.5) << "the glow of a lamp must not flare up";
  Run(1);
  EXPECT_FALSE(sign);
}

}  // namespace quill

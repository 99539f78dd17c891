#include "engine/frame.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "engine/ui/label.h"
#include "game/base/layer.h"
#include "game/play/player/skills/skill_aim.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class SightsTest : public PlayerTest {
 protected:
  SightsTest() {
    Enter();
    SceneObject& level = SceneObject::Create("Level");
    for (int i = 0; i < 6; ++i)
      Assets::Instantiate("WoodPlank"_template, {.position = Vec2{-6 + 4.0 * i, 0}, .parent = &level});
  }
  static bool IsEarthAt(Vec2 place) { return Physics::FirstAtPoint(place, {.layers = Layer::allGround}); }
};

TEST_F(SightsTest, GreatMeteorHitsTheGroundBelowTheChosenRoof) {
  auto& sight = *Assets::Instantiate("GreatMeteorLocator"_template)->Get<SkillAim>();
  RunFrame(frame);
  sight.AimAt(camera->ToScreen({20, 0}));
  EXPECT_LT(World::FindObject("MeteorMark(Clone)")->Position().y, -5);
  sight.LaunchShots();
  Run(6);
  EXPECT_FALSE(IsEarthAt({8, -13}));
}

// The corner of an obstacle barely reaches into the meteorite's path.
TEST_F(SightsTest, MeteoriteHitsAnObstacleThatItGrazes) {
  auto& sight = *Assets::Instantiate("MeteorLocator"_template)->Get<SkillAim>();
  RunFrame(frame);
  sight.AimAt(camera->ToScreen({40, 0}));
  const SceneObject& mark = *World::FindObject("MeteorMark(Clone)");
  const Vec2 ground = mark.Position();
  constexpr double reach = 1.7;
  SceneObject& corner = SceneObject::Create("Corner", World::FindObject("Level"));
  corner.SetPosition(ground + Vec2{-15, 15} + Vec2{1, 1}.Normalized() * reach + Vec2{0.5, 0.5});
  corner.Add<Body>().SetKind(BodyType::Static);
  corner.Add<BoxCollider>();
  RunFrame(frame);
  ASSERT_GT(mark.Position().y, ground.y + 10);
  sight.LaunchShots();
  Run(8);
  EXPECT_TRUE(IsEarthAt(ground + Vec2{1, -2}));
}

TEST_F(SightsTest, NukeAimedOnTheLegacyScreenFallsWhereTheFingerIsLifted) {
  const Ref<SceneObject> sight = Assets::Instantiate("ChooseLocation"_template);
  Run(0.1);
  EXPECT_FALSE(ShootingManager::CanShoot());
  Press({-5, 0});
  Pull({6, 0});
  const std::string north = sight->Find("Map/Edges/Sight/X/North")->Get<Label>()->Text();
  Pull({6, 4});
  EXPECT_NE(sight->Find("Map/Edges/Sight/X/North")->Get<Label>()->Text(), north);
  Release({6, 4});
  EXPECT_TRUE(ShootingManager::CanShoot());
  Run(5);
  EXPECT_FALSE(IsEarthAt({6, -12}));
  EXPECT_TRUE(IsEarthAt({-5, -11}));
  EXPECT_FALSE(sight);
}

}  // namespace quill

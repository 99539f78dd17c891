// Leaves every level alone for a minute: no enemy may die, no structure may move, and no device may break.
// Then each of its buttons must move a trap.
#include "engine/anim/figure.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "engine/terrain/terrain.h"
#include "game/base/tags.h"
#include "game/play/course/level_course.h"
#include "game/play/devices/power/device_button.h"
#include "game/play/devices/power/powered_device.h"
#include "game/play/devices/ropes/moving_platform.h"
#include "game/play/devices/traps/lava_pool.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/level/level_progression.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

// Objects on a lift may only move with it. Returns null if there is no lift.
SceneObject* FindLiftNear(Vec2 place) {
  constexpr double reach = 4;
  for (const MovingPlatform* each : World::FindAll<MovingPlatform>())
    if (Distance(each->Object().Position(), place) < reach) return &each->Object();
  return nullptr;
}

std::vector<Vec2> TrapPlaces() {
  std::vector<Vec2> places;
  for (const SceneObject* each : World::FindTagged(Tags::Trap)) places.push_back(each->Position());
  return places;
}

class LevelStabilityTest : public PlayerTest, public testing::WithParamInterface<std::string> {};

TEST_P(LevelStabilityTest, NothingMovesForAMinute) {
  Assets::Instantiate(GetParam());
  LevelProgression& level = *LevelProgression::Instance();
  level.Get<LevelCourse>()->Destroy();  // otherwise only one stage would remain
  Run(frame);
  for (const Stage& stage : level._stages) {
    stage.ground->SetActive(true);
    stage.stageParent->SetActive(true);
  }
  level.IsInitialized = true;
  level.levelInitialized.Raise();
  Run(1);
  if (const int number = std::atoi(GetParam().substr(6).c_str()))
    EXPECT_EQ(level._stages.back().isBossStage, number % 10 == 0);

  for (const Stage& stage : level._stages) {
    const Vec2 feet = stage.FromCamera(stage.playerStand);
    const Physics::Hit ground =
        Physics::Ray(feet + Vec2{0, 5}, {0, -1}, Physics::endless, {.layers = Layer::allGround});
    EXPECT_NEAR(ground.point.y, feet.y, 0.1) << "the ground must be at the height of the postman's feet";
  }
  for (const LavaPool* pool : World::FindAll<LavaPool>())
    for (const double x : {-4, 0, 4})
      EXPECT_FALSE(Terrain::IsGroundAt(pool->Object().Position() + Vec2{x, -1}))
          << "another stage's ground must not cover a pool";

  struct Stand {
    Ref<SceneObject> object, lift;
    Vec2 position;
    double angle;

    Vec2 Position() const { return object->Position() - (lift ? lift->Position() : Vec2()); }
  };
  std::vector<Stand> stands;
  for (Body* body : World::FindAll<Body>())
    if (!body->GetInParents<Figure>() && body->Kind() == BodyType::Dynamic) {
      SceneObject& object = body->Object();
      stands.push_back({object, FindLiftNear(object.Position()), {}, object.Angle()});
      stands.back().position = stands.back().Position();
    }
  const auto enemies = World::FindAll<EnemyController>();
  Run(60);
  for (const EnemyController* each : enemies) EXPECT_FALSE(each->isDead);
  for (const PoweredDevice* each : World::FindAll<PoweredDevice>())
    EXPECT_TRUE(each->HasPower()) << "this device broke by itself, at x = " << each->Object().Position().x;
  for (const Stand& each : stands) {
    ASSERT_TRUE(each.object);
    SCOPED_TRACE(each.object->name);
    EXPECT_LT(Distance(each.Position(), each.position), 0.05)
        << each.position.x << " " << each.position.y << " -> " << each.Position().x << " "
        << each.Position().y;
    EXPECT_LT(std::abs(SignedAngle(each.object->Angle() - each.angle)), 1);
  }

  for (DeviceButton* each : World::FindAll<DeviceButton>()) {
    const auto before = TrapPlaces();
    each->Push();
    Run(0.1);
    EXPECT_NE(TrapPlaces(), before) << "this button moves no trap, at x = " << each->Object().Position().x;
    Run(3);
  }
}

std::vector<std::string> SeasonLevels() {
  std::vector<std::string> levels;
  for (const auto& each : std::filesystem::recursive_directory_iterator(AssetsFolder() / "levels"))
    if (each.path().parent_path().filename().string().starts_with("season-"))
      levels.push_back(each.path().stem());
  std::ranges::sort(levels);
  return levels;
}

// Names the tests after their levels. With numbers, a new level would change the names of all later tests.
std::string NameOf(const testing::TestParamInfo<std::string>& test) { return test.param; }

INSTANTIATE_TEST_SUITE_P(Seasons, LevelStabilityTest, testing::ValuesIn(SeasonLevels()), NameOf);
INSTANTIATE_TEST_SUITE_P(Yards, LevelStabilityTest,
                         testing::Values("Level_PowerYard", "Level_TrapsYard", "Level_MetalYard",
                                         "Level_SkyYard", "Level_DomeYard", "Level_WindYard"),
                         NameOf);

}  // namespace quill

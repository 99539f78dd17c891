#include "engine/frame.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/ground.h"
#include "game/base/tags.h"
#include "game/play/hits/damage_args.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/skills/skill_plane.h"
#include "game/play/shots/explosive_projectile.h"
#include "game/play/structures/explodable.h"
#include "game/play/structures/remains.h"
#include "game/play/structures/sleep_rigidbody2d.h"
#include "game/play/structures/wood_barricade.h"
#include "game/play/view/camera_controller.h"
#include "tests/game/play/player/player_test.h"

namespace quill {
namespace {

struct AirMailTest : PlayerTest {
  void Launch(const TemplateName& kind) {
    auto& skill = *Assets::Instantiate(kind)->Get<SkillAim>();
    RunFrame(frame);
    skill.AimAt(camera->ToScreen({}));
    skill.LaunchShots();
  }
};

struct Bystander final : Enemy, IDamageable {
  bool wasHit = false;
  HitResult Damage(const DamageArgs&) override {
    wasHit = true;
    return HitResult::Stopped;
  }
};

// The crew escapes, and no part of the plane remains.
TEST_F(AirMailTest, PlanesCrashIntoMountains) {
  Enter();
  SceneObject& mountain = SceneObject::Create("Mountain");
  mountain.tag = Tags::Ground;
  mountain.SetLayer(Layer::Ground);
  mountain.Add<BoxCollider>().SetSize({8, 200});
  for (const TemplateName& plane :
       {"BombarderPlane"_template, "BunkerBombPlane"_template, "NapalmPlane"_template}) {
    const std::size_t before = World::FindAll<SpriteRenderer>().size();
    Launch(plane);
    Run(1.9);
    const auto& roots = World::Roots();
    EXPECT_TRUE(std::ranges::any_of(roots, [](SceneObject* each) {
      const Animator* pigeon = each->Get<Animator>();
      return pigeon && pigeon->IsInState("Flee");
    })) << plane;
    Run(15);
    EXPECT_EQ(World::FindAll<SpriteRenderer>().size(), before) << plane;
  }
}

TEST_F(AirMailTest, NapalmKeepsBodiesAwake) {
  Enter();
  auto& level = Add<LevelProgression>();
  level._stages.resize(1);
  level._stages[0].stageParent = SceneObject::Create("Stage 1");
  SceneObject& crate =
      *Assets::Instantiate("WoodCrate"_template, {.parent = level._stages[0].stageParent.Get()});
  const auto& sleeps = crate.Add<SleepRigidbody2D>();
  for (const auto& [plane, isFire] :
       {std::pair{"BombarderPlane"_template, false}, {"NapalmPlane"_template, true}}) {
    Launch(plane);
    RunFrame(frame);
    EXPECT_EQ(sleeps.Enabled(), !isFire) << plane;
  }
}

// The nuke must also destroy the remains of structures that a rocket has hit before.
TEST_F(AirMailTest, NukeDestroysAllStructures) {
  Enter();
  auto& level = Add<LevelProgression>();
  level._stages.resize(1);
  level._stages[0].stageParent = SceneObject::Create("Stage 1");
  const Vec2 ground = holder->Object().Position() + Vec2{100, 0};
  for (const double x : {-12.0, 0.0, 12.0})
    Assets::Instantiate("StoneColumn"_template,
                        {.position = ground + Vec2{x, 5}, .parent = level._stages[0].stageParent.Get()});
  level.InCurrentStage<Explodable>()[0]->ExplodeAtPosition(ground + Vec2{-12, 5}, 0.2, false, {});
  RunFrame(frame);
  EXPECT_TRUE(World::Find<Remains>());
  static_cast<ExplosiveProjectile*>(
      Assets::Instantiate("NukeSkillBomb"_template, {.position = ground, .active = true})->Get<Projectile>())
      ->Explode(nullptr);
  RunFrame(frame);
  EXPECT_TRUE(level.InCurrentStage<Explodable>().empty());
  EXPECT_FALSE(World::Find<Remains>());
}

// The player may drop the bomb just before the last enemy dies, and move on. It must not hit the enemies of
// the next stage.
TEST_F(AirMailTest, NukeDoesNotHitTheNextStage) {
  Enter();
  auto& level = Add<LevelProgression>();
  level._stages.resize(2);
  for (const bool isLate : {false, true}) {
    auto& bystander = SceneObject::Create("Target").Add<Bystander>();
    SceneObject& bomb = *Assets::Instantiate("NukeSkillBomb"_template,
                                             {.position = Vec2{isLate ? 20.0 : 0.0, 10}, .active = true});
    RunFrame(frame);
    if (isLate) level.stageIndex = 1;
    level.AddEnemy(bystander);
    bomb.Get<Projectile>()->Shoot({0, -1}, 20);
    Run(2);
    EXPECT_EQ(bystander.wasHit, !isLate);
  }
}

// Earth extends below the view, where nobody would see the explosion.
TEST_F(AirMailTest, BunkerBombExplodesWithinTheView) {
  Enter();
  Add<LevelProgression>()._stages.resize(1);
  const Ref<SceneObject> bomb =
      Assets::Instantiate("BunkerBomb"_template, {.position = Vec2{0, 10}, .active = true});
  bomb->Get<Projectile>()->Shoot({0, -1}, 20);
  double depth = 0;
  for (; bomb; Run(frame)) depth = -bomb->Position().y;
  EXPECT_GT(depth, 13);
  EXPECT_LT(depth, 16);
}

TEST_F(AirMailTest, NapalmBurnsEverythingBetweenItsMarks) {
  Enter();
  auto& skill = *Assets::Instantiate("NapalmPlane"_template)->Get<SkillPlane>();
  RunFrame(frame);
  skill.AimAt(camera->ToScreen({}));
  std::vector<Vec2> marks;
  for (const SceneObject* each : skill.Object().Children())
    if (each->name.starts_with("FireMark")) marks.push_back(each->Position());
  ASSERT_EQ(marks.size(), 5u);
  std::vector<WoodBarricade*> crates;
  for (double x = marks.front().x; x <= marks.back().x; x += 4)
    crates.push_back(
        Assets::Instantiate("WoodCrate"_template, {.position = Vec2{x, marks[0].y}})->Get<WoodBarricade>());
  skill.LaunchShots();
  Run(5);
  for (const WoodBarricade* each : crates) EXPECT_TRUE(each->IsBurning()) << each->Object().Position().x;
}

// An air strike wakes all enemies of its own stage, such as a ship outside the view. The enemies of the next
// stage sleep on.
TEST_F(AirMailTest, AirStrikeIntoTheSeaWakesTheEnemiesOfItsStage) {
  Enter();
  int alarms = 0;
  LevelEvents::attackedCastleEvent.Add(holder, [&] { ++alarms; });
  for (const TemplateName& kind :
       {"MeteorLocator"_template, "BombarderPlane"_template, "NapalmPlane"_template})
    for (const bool hasMovedOn : {false, true}) {
      Launch(kind);
      if (hasMovedOn) LevelEvents::stagePassed.Raise();
      Run(3.5);  // all explosions are over by then
      alarms = 0;
      Run(2.5);
      EXPECT_EQ(alarms > 0, !hasMovedOn) << kind;
    }
}

// Late bombs would hit the postman when he arrives in the next stage.
TEST_F(AirMailTest, BombsDoNotFallAfterTheStageHasEnded) {
  Enter();
  camera->Object().Add<CameraController>();  // the view zooms out first
  for (const TemplateName& kind : {"MeteorLocator"_template, "BombarderPlane"_template})
    for (const bool hasMovedOn : {false, true}) {
      Launch(kind);
      if (hasMovedOn) LevelEvents::stagePassed.Raise();
      bool hasDropped = false;
      for (int i = 0; i < 300; ++i) {
        RunFrame(frame);
        hasDropped |= World::Find<Projectile>() != nullptr;
      }
      EXPECT_EQ(hasDropped, !hasMovedOn) << kind;
    }
}

TEST_F(AirMailTest, MarksFollowGroundThatRisesBelowThem) {
  Enter();
  auto& skill = *Assets::Instantiate("NukeLocator"_template)->Get<SkillAim>();
  skill.AimAt(camera->ToScreen({}));
  SceneObject& dome = SceneObject::Create("Dome");
  dome.SetLayer(Layer::Ground);
  dome.Add<CircleCollider>().SetRadius(8);
  Run(2 * frame);
  EXPECT_GT(skill.Object().Children().front()->Position().y, 7);
}

// That is where bombs explode.
TEST_F(AirMailTest, MarksOfBombsFloatOnWaterAndLava) {
  constexpr double surface = 5;
  Enter();
  Ground::waterSurfacePositions = {{0, surface}};
  auto& skill = *Assets::Instantiate("BombarderPlane"_template)->Get<SkillAim>();
  skill.AimAt(camera->ToScreen({}));
  const SceneObject& mark = *World::FindObject("SkillMark(Clone)");
  EXPECT_NEAR(mark.Position().y, surface, 1);
  Ground::waterSurfacePositions.clear();
  const Rect lava{{-50, surface - 2}, {50, surface}};  // above its bed, which thin shots such as fire reach
  Ground::pools.push_back(&lava);
  RunFrame(frame);
  EXPECT_NEAR(mark.Position().y, surface, 1);
  Ground::pools.clear();
}

TEST_F(AirMailTest, MarksStayUnderTheFingerWhileTheViewMoves) {
  Enter();
  auto& skill = *Assets::Instantiate("NukeLocator"_template)->Get<SkillAim>();
  skill.AimAt(camera->ToScreen({}));
  camera->Object().SetPosition({20, 0});
  Run(2 * frame);
  EXPECT_NEAR(skill.Object().Children().front()->Position().x, 20, 1);
}

}  // namespace
}  // namespace quill

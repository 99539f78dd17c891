#include "engine/object/world.h"
#include "game/base/tags.h"
#include "game/play/effects/scorch_controller.h"
#include "game/play/hits/damage_args.h"
#include "game/play/level/enemy.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/skills/skill_activator.h"
#include "game/play/player/skills/thunder_controller.h"
#include "game/play/view/camera_controller.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class StormTest : public PlayerTest {
 protected:
  class Giant final : public Enemy, public IDamageable {
   public:
    int hits = 0;
    HitResult Damage(const DamageArgs&) override { return ++hits, HitResult::Stopped; }
  };

  StormTest() {
    level._stages = {{}};
    level.IsInitialized = true;
    Enter();
  }
  Giant& Put(double ahead) const {  // `ahead`: distance to the postman
    auto& giant = SceneObject::Create("Giant").Add<Giant>();
    giant.Object().SetPosition(Player().Object().Position() + Vec2{ahead, 0});
    level.AddEnemy(giant);
    return giant;
  }

  LevelProgression& level = Add<LevelProgression>();
};

// A storm has more bolts than there are enemies. Even a boss, who survives several hits, is struck only once.
TEST_F(StormTest, HitsEachEnemyOnlyOnce) {
  const Giant& giant = Put(25);
  // The giant's barrel is part of him, so it isn't another target.
  SceneObject::Create("His barrel", &giant.Object()).tag = Tags::Barrel;
  Assets::Instantiate("Thunder"_template);
  Run(20);
  EXPECT_EQ(giant.hits, 1);
}

TEST_F(StormTest, HitsAllKindsOfObjects) {
  const Template storm("Storm", Json::parse(R"({"base": "Thunder", "fields": {
    "ThunderController": {"strikesOnGround": 0, "strikesOnEnemies": 0, "strikesOnObjects": 1}}})"),
                       Assets::Template);
  Assets::Instantiate("ParticleEmitter"_template);
  level._stages[0].stageParent = SceneObject::Create("Stage");
  const auto burns = [] {
    return std::ranges::any_of(World::FindAll<ScorchController>(),
                               [](const ScorchController* each) { return !each->IsFree(); });
  };
  for (const auto& [thing, isCombustible] : {std::pair{"WoodCrate"_template, true},
                                             {"StoneBlock"_template, true},
                                             {"M_Beam_Short1"_template, false},
                                             {"ExplosiveBarrel"_template, false},
                                             {"Dynamite"_template, false}}) {
    const Vec2 place = Player().Object().Position() + Vec2{25, 0};
    Ref<SceneObject> target =
        Assets::Instantiate(thing, {.position = place, .parent = level._stages[0].stageParent.Get()});
    Instantiate(storm);
    bool isStruck = false, hasBurnt = false;
    for (int i = 0; i < 200; ++i) {
      Run(frame);
      const SceneObject* end = World::FindObject("ThunderEnd");
      isStruck |= end && std::abs(end->Position().x - place.x) < 1;
      hasBurnt |= burns();
    }
    EXPECT_TRUE(isStruck) << thing;
    EXPECT_EQ(hasBurnt, isCombustible) << thing;
    if (target) target->DestroyNow();
    Run(6);  // until the target's pieces are gone
  }
}

TEST_F(StormTest, HitsEnemiesNextToThePostman) {
  const Giant& giant = Put(3);
  Assets::Instantiate("Thunder"_template);
  Run(20);
  EXPECT_EQ(giant.hits, 1);
  EXPECT_EQ(Player().healthPoints, Player().startingHp);
}

// On a hill, the ground that the bolts strike is lower than the postman.
TEST_F(StormTest, SparesThePostmanOnAHill) {
  camera->Object().SetPosition({0, -6});
  for (int storm = 0; storm < 8; ++storm) Assets::Instantiate("Thunder"_template);
  double nearest = 100, deepest = 0;
  for (int i = 0; i < 1000; ++i) {
    Run(frame);
    const SceneObject* end = World::FindObject("ThunderEnd");
    if (!end) continue;
    nearest = std::min(nearest, std::abs(end->Position().x - Player().Object().Position().x));
    deepest = std::min(deepest, end->Position().y);
  }
  EXPECT_GT(nearest, 9);
  EXPECT_NEAR(deepest, -10, 0.3) << "lightning must end at the ground";
}

// The storm can't start while the view is zoomed out for a steep shot. Meanwhile this shot wins the stage.
TEST_F(StormTest, WaitingStormEndsWithItsStage) {
  camera->Object().Add<CameraController>();
  auto& skills = Add<SkillActivator>();
  Skill storm;
  storm.skillType = SkillType::ThunderStorm;
  for (const bool hasMovedOn : {true, false}) {
    CameraController::ZoomOutForSkill(0.1, [] {});
    Run(0.5);
    skills.ActivateSkill(storm);
    if (hasMovedOn) LevelEvents::stagePassed.Raise();
    Run(5);
    EXPECT_EQ(World::Find<ThunderController>() == nullptr, hasMovedOn);
  }
}

}  // namespace quill

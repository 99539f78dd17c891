#include "game/play/records/level_records.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/rock.h"
#include "game/play/devices/power/fan_controller.h"
#include "game/play/devices/ropes/chain_builder.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/soldiers/thrower.h"
#include "game/play/enemies/wounds.h"
#include "game/play/level/level_progression.h"
#include "game/play/records/record.h"
#include "game/play/shots/enemy/enemy_cannon_ball_controller.h"
#include "game/play/structures/rope.h"
#include "game/ui/sound/hum.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class LevelRecordsTest : public PlayerTest {
 protected:
  static SceneObject& Enter(const std::string& name, const Json& text) {
    World::Reset();
    Random::Seed(1);
    PlayedLevel::Begin(PlayedLevel::FromName(name));
    const Template level(name, text, Assets::Template);
    EXPECT_EQ(level.ErrorCount(), 0) << name;
    return Instantiate(level);
  }

  // Builds a level with this name and two stages.
  static SceneObject& EnterRecords(const std::string& name, const Json& records) {
    return Enter(
        name,
        {{"fields",
          {{"LevelProgression", {{"_stages", {{{"stageParent", "Stage 1"}}, {{"stageParent", "Stage 2"}}}}}},
           {"LevelRecords", {{"levelInfo", records}}}}},
         {"children",
          {{"Stage 1", {{"children", {{{"base", "Lantern"}, {"at", {5, 7}}}}}}},
           {"Stage 2", {{"at", {84, 0}}}}}}});
  }

  // Creates the object without starting the level.
  static SceneObject& Make(const char* list, const char* record) {
    return *Records::CreateObject(Records::Rules("kinds").at(list), Json::parse(record),
                                  SceneObject::Create("Stage"));
  }

  static SceneObject& Play(const char* list, const char* record) {
    SceneObject& made = Make(list, record);
    Add<LevelProgression>().IsInitialized = true;
    made.SetActive(true);
    Run(0.1);
    return made;
  }
};

TEST_F(LevelRecordsTest, RecordsCreateOnlyObjectsOfTheirSeason) {
  const Json records = Json::parse(R"({ "IsInstantiated": true,
    "TrampolineCollections": [null, { "TrampolineInfos": [{ "TransformInfo": { "Position": [5, 0, 0] } }] }],
    "Shields": [null, { "ShieldInfos": [{ "TransformInfo": { "Position": [4, 0, 0] } }] }],
    "Metals": [null, { "MetalInfos": [{ "TransformInfo": { "Position": [3, 0, 0] }, "MetalType": 127 }] }],
    "Giants": [null, { "GiantInfos": [{ "TransformInfo": { "Position": [2, 0, 0] } }] }],
    "Archers": [null, { "ArcherInfos": [{ "TransformInfo": { "Position": [1, 0, 0] }, "ArcherType": 1 }] }],
    "Stars": { "TransformList": [{ "Position": [-5, 5, 0] }] } })");
  for (const auto& [level, objects] :
       std::map<std::string, std::string>{{"50", "DemonArcher Giant EnemyShield"},
                                          {"51", "DemonArcher Giant M_Beam_Long1 EnemyShield"},
                                          {"300", "DemonArcher Trampoline M_Beam_Long1 EnemyShield"},
                                          {"301", "DemonArcher EnemyShield"},
                                          {"Tower_60", "DemonArcher M_Beam_Long1 EnemyShield"}}) {
    const SceneObject& root = EnterRecords(level, records);
    std::vector<std::string> names;
    for (const SceneObject* each : root.Find("Stage 2")->Children()) {
      names.push_back(each->name.substr(0, each->name.find('(')));
      EXPECT_LT(each->Position().x, 6) << "positions in records are relative to the world, not to the stage";
    }
    EXPECT_EQ(fmt::format("{}", fmt::join(names, " ")), objects) << level;
    EXPECT_EQ(root.Find("LevelStar(Clone)")->Position(), Vec2(-5, 5));
  }
}

TEST_F(LevelRecordsTest, RecordsSetTheFieldsOfObjects) {
  const auto poseOf = [](const SceneObject& object) { return object.GetInChildren<Animator>()->PoseName(); };
  EXPECT_EQ(poseOf(Play("Archers", R"({ "IdleType": 1 })")), "idleLooking");
  EXPECT_EQ(poseOf(Play("Swordsmen", R"({ "IdleType": 0 })")), "idleLooking");
  EXPECT_TRUE(poseOf(Play("Swordsmen", R"({ "IdleType": 5 })")).starts_with("idleTalking"));
  EXPECT_EQ(poseOf(Play("DemonWizardCollection", R"({ "IsSleeping": true })")), "idleSleeping");

  const LobAim& launch =
      Play("DemonCannoneers", R"({ "MaxShootingForce": 50, "HitProbabilities": [10, 100] })")
          .GetInChildren<Thrower>()
          ->launch;
  EXPECT_EQ(launch.maxShootingForce, 50);
  EXPECT_EQ(launch.hitProbabilities, (std::vector{10, 100}));
  const SceneObject& pirate = Play("DrunkPirateCollections", R"({ "Accuracy": 70 })");
  EXPECT_EQ(pirate.GetInChildren<Thrower>()->launch.hitProbabilities, std::vector{70});

  EXPECT_EQ(Make("Fans", R"({ "Const": 1.5 })").Get<FanController>()->Const, 1.5);

  for (const bool hasBoards : {true, false}) {
    const char* record = hasBoards ? R"({ "HasProtection": true })" : R"({ "HasProtection": false })";
    auto& gunner = *Play("Gunners", record).Get<EnemyController>();
    gunner.DamageEnemy({});
    EXPECT_EQ(gunner.isDead, !hasBoards);
  }

  const SceneObject& bat =
      Make("FlyingEyeCollections", R"({ "TransformInfo": { "Position": [14, -1, 0] }, "EyeType": 2,
      "FlyAreaTransform": { "Position": [15, 0, 0] }, "FlyAreaPoints": [[-2, -1], [4, -1], [4, 4]] })");
  EXPECT_EQ(bat.Find("FlyArea")->Position(), Vec2(15, 0));
  EXPECT_EQ(bat.Find("FlyArea")->Get<PolygonCollider>()->Points().size(), 3u);

  const SceneObject& shark = Make("SharkCollections", R"({ "TransformInfo": { "Position": [30, -10, 0] },
      "StayPosition": { "Position": [-9, 0, 0] }, "Geysers": { "GeyserInfos": [
      { "TransformInfo": { "Position": [10, -10, 0] } }, { "TransformInfo": { "Position": [4, -10, 0] } },
      { "TransformInfo": { "Position": [0, -10, 0] } }] } })");
  EXPECT_EQ(shark.Find("stayPosition")->LocalPosition(), Vec2(-9, 0));
  EXPECT_EQ(shark.Find("lowGeyser2")->Position(), Vec2(4, -10));
}

// Each function measures the effect of one field. The cases compare two values of the field, or a record with
// the field and one without.
TEST_F(LevelRecordsTest, EachRecordFieldChangesTheCreatedObject) {
  const auto firstBall = [](const SceneObject& made) {
    made.GetInChildren<EnemyController>()->ForceAlert();
    EnemyCannonBallController* ball = nullptr;
    for (int i = 0; i < 600 && !ball; ++i) {
      Run(frame);
      ball = World::Find<EnemyCannonBallController>();
    }
    return ball ? std::round(ball->Get<Body>()->Velocity().Length() * ball->Get<Body>()->Mass()) : -1;
  };
  const auto hasBlock = [](const SceneObject& made) {
    return made.Parent()->Find("WoodBlock") || made.Find("WoodBlock") ? 1.0 : 0.0;
  };
  const auto hitsInASecond = [](const SceneObject& made) {
    Wounds& wounds = *made.Get<Wounds>();
    int hits = 0;
    for (; !wounds.IsInvulnerable(); ++hits) wounds.CountDamageForInvulnerability();
    return static_cast<double>(hits);
  };
  const auto quietTime = [](const SceneObject& made) { return made.Get<Hum>()->pause; };
  const auto turn = [](const SceneObject& made) { return SignedAngle(made.Angle()); };
  const struct {
    const char *list, *record;
    std::function<double(const SceneObject&)> effect;
    double expected;
  } cases[]{
      {"Cannoneers", R"({ "IdleType": 0, "ShootStrength": 300 })", firstBall, 300},
      {"Mortars", R"({ "IdleType": 0, "ShootStrength": 200 })", firstBall, 200},
      {"Cannoneers", R"({ "IdleType": 0, "IsCubeActive": true })", hasBlock, 1},
      {"Cannoneers", R"({ "IdleType": 0, "IsCubeActive": false })", hasBlock, 0},
      {"BigSkeletonCollections", R"({})", hitsInASecond, 1},
      {"BigSkeletonCollections", R"({ "MaxDamagePerSecond": 3 })", hitsInASecond, 3},
      {"ZombieWalkerCollections", R"({})", quietTime, 2},
      {"ZombieWalkerCollections", R"({ "IdleSoundDelay": 3 })", quietTime, 3},
      {"ChainBuilderCollections", R"({ "Head": { "Position": [0, -6, 0] } })", turn, 0},
      {"ChainBuilderCollections", R"({ "Head": { "Position": [6, 0, 0] } })", turn, 90},
  };
  for (const auto& each : cases) {
    World::Reset();
    EXPECT_EQ(each.effect(Play(each.list, each.record)), each.expected) << each.list << each.record;
  }
}

// The jelly starts at the nearest corner of its path. It faces the next corner if StartDirection is 0, else
// the previous one.
TEST_F(LevelRecordsTest, JellyRecordSetsTheDirectionOfItsJelly) {
  for (const auto& [record, heading] : std::map<const char*, double>{
           {R"({ "StartDirection": 0, "PathPoints": [[-6, 3], [20, 3], [20, 20], [-6, 20]] })", -90},
           {R"({ "StartDirection": 1, "PathPoints": [[-6, 3], [20, 3], [20, 20], [-6, 20]] })", 0}}) {
    const SceneObject* jelly = Play("JellyPathCollections", record).Parent()->Find("BlueJelly(Clone)");
    ASSERT_TRUE(jelly);
    EXPECT_NEAR(SignedAngle(jelly->Angle()), heading, 1) << record;
  }
}

TEST_F(LevelRecordsTest, RecordsCreateTheCablesAndCrewsOfAnObject) {
  const SceneObject& turret =
      Make("Turrets", R"({ "TransformInfo": { "Position": [13, -6, 0] }, "IsPowerDriven": true,
      "CableTransforms": [{ "Position": [10, -6, 0] }], "CablePoints": [{ "Vector2Array": [[-6, -1], [1, 0]] }] })");
  EXPECT_EQ(turret.Find("Cable(Clone)")->Position(), Vec2(10, -6));
  const SceneObject& raft =
      Make("BuoyCollections", R"({ "TransformInfo": { "Position": [10, -11, 0] }, "BuoyType": 1,
      "SwordsmanInfo": { "TransformInfo": { "Position": [12, -11, 0] }, "SwordsmanType": 4 },
      "BarrelInfos": [{ "TransformInfo": { "Position": [9, -11, 0] } }] })");
  EXPECT_TRUE(raft.Find("PirateHarpoon(Clone)"));
  EXPECT_FALSE(raft.Find("ExplosiveBarrel(Clone)"));
}

TEST_F(LevelRecordsTest, RecordsConnectTheObjectsAtGivenPositions) {
  const SceneObject& stage = *EnterRecords("151", Json::parse(R"({ "IsInstantiated": true,
    "ChainBuilderCollections": [{ "ChainBuilderInfos": [{
      "TransformInfo": { "Position": [8, 10, 0] }, "HeadType": 1, "ChainLinks": [{}, {}, {}],
      "AttachedObjPosition": [8.1, 10, 0], "attachedObjectTag": "Metal" }] }],
    "ZombieWalkerCollections": [{ "ZombieWalkerInfos": [{
      "TransformInfo": { "Position": [6, -10, 0] }, "LevelState": 2, "LeftX": 4, "RightX": 12 }] }],
    "Metals": [{ "MetalInfos": [
      { "TransformInfo": { "Position": [8, 10, 0] }, "MetalType": "M_Beam_Long1", "IsConnected": true,
        "JointAnchor": [5, 0], "JointConnectedAnchor": [0, 0], "MetalTypeOfConnectedRB": "Metal_Cube_Small" },
      { "TransformInfo": { "Position": [-20, 0, 0] }, "MetalType": "Metal_Cube_Small" },
      { "TransformInfo": { "Position": [13, 10, 0] }, "MetalType": "Metal_Cube_Small", "IsKinematic": true }] }] })"))
                                  .Find("Stage 1");
  const auto* joint = stage.GetInChildren<FixedJoint>();
  EXPECT_EQ(joint->ConnectedBody()->Object().Position(), Vec2(13, 10));
  const auto* chain = stage.GetInChildren<ChainBuilder>();
  EXPECT_EQ(chain->attachChainTo.Get(), joint->Get<Body>());
  EXPECT_EQ(chain->links, 3);
  EXPECT_EQ(stage.Find("Object/woodHinge")->Get<HingeJoint>()->ConnectedBody(), joint->Get<Body>());
  const auto isMark = [](const SceneObject* each) { return each->Position() == Vec2(12, 0); };
  EXPECT_TRUE(std::ranges::any_of(stage.Children(), isMark));
}

TEST_F(LevelRecordsTest, RopeRecordSetsAnchorsAndMaximumLength) {
  const SceneObject& stage = *EnterRecords("251", Json::parse(R"({ "IsInstantiated": true,
    "RopeCollections": [{ "RopeInfos": [{
      "StartTransformInfo": { "Position": [8, 10, 0] }, "EndTransformInfo": { "Position": [8, 2, 0] },
      "StartAttachedObjPosition": [8, 10, 0], "StartConnectedObjTag": "Metal", "StartConnectedAnchor": [0.5, 0],
      "EndAttachedObjPosition": [8, 2, 0], "EndConnectedObjTag": "Metal", "EndConnectedAnchor": [0.5, 0],
      "FullLength": 16, "DJDistance": 9 }] }],
    "Metals": [{ "MetalInfos": [
      { "TransformInfo": { "Position": [8, 10, 0] }, "MetalType": "Metal_Cube_Small", "IsKinematic": true },
      { "TransformInfo": { "Position": [8, 2, 0] }, "MetalType": "Metal_Cube_Small" }] }] })"))
                                  .Find("Stage 1");
  Rope& rope = *stage.GetInChildren<Rope>();
  EXPECT_EQ(rope.Object().Find("startPoint")->Position(), Vec2(8.5, 10));
  EXPECT_EQ(rope.Object().Find("endPoint")->Position(), Vec2(8.5, 2));
  EXPECT_DOUBLE_EQ(rope.slack, 1);
  const auto& stay = *stage.GetInChildren<DistanceJoint>();
  EXPECT_EQ(stay.Distance(), 9);
  rope.torn.Raise();
  EXPECT_FALSE(stay.Enabled()) << "a torn rope must release the object that hangs on it";
}

TEST_F(LevelRecordsTest, RockRecordSetsPictureAndCorners) {
  const Rock& rock = *Make("IndestructibleGroundsCollections", R"({ "ProfileInPool": 239, "PixelsPerUnit": 0,
      "Spline": [{ "at": [0, 0] }, { "at": [9, 0] }, { "at": [9, 9] }], "SplineCornerModes": [0, 1],
      "SortingOrder": 0 })")
                          .Get<Rock>();
  EXPECT_EQ(rock.art, "ground/season-3");
  EXPECT_EQ(rock.fillDensity, Rock().fillDensity);
  EXPECT_LT(rock.Get<MeshRenderer>()->order, 0) << "the rock must be drawn behind the objects in front of it";
  EXPECT_TRUE(rock.outline[0].isSharp);
  EXPECT_FALSE(rock.outline[1].isSharp || rock.outline[2].isSharp);
}

TEST_F(LevelRecordsTest, ObstacleMarksOfASiegeTowerAreHidden) {
  SceneObject& stage = SceneObject::Create("Stage");
  SceneObject& mark = SceneObject::Create("Mark", &stage);
  mark.Add<SpriteRenderer>();
  SceneObject& tower =
      *Records::CreateObject(Records::Rules("kinds").at("SiegeTowers"), {{"Obstcles", {"../Mark"}}}, stage);
  Add<LevelProgression>().IsInitialized = true;
  tower.SetActive(true);
  EXPECT_FALSE(mark.Get<SpriteRenderer>()->Enabled());
}

// The jelly patrols between two corners of its path, or circles along all of them.
TEST_F(LevelRecordsTest, RecordChoosesWhetherAJellyPatrolsOrCircles) {
  for (const int moveType : {0, 1}) {
    World::Reset();
    const Json record{{"MoveType", moveType},
                      {"PatrolIndexFrom", 1},
                      {"PatrolIndexTo", 0},
                      {"MoveSpeed", 12},
                      {"PathPoints", {{-6, 3}, {0, 3}, {0, 9}, {-6, 9}}}};
    const SceneObject& path = Play("JellyPathCollections", record.dump().c_str());
    path.Parent()->Find("BlueJelly(Clone)")->Get<EnemyController>()->ForceAlert();
    double highest = -100;
    for (int i = 0; i < 150; ++i) {
      Run(frame);
      highest = std::max(highest, path.Find("JellyMover")->Position().y);
    }
    EXPECT_EQ(highest > 8, moveType == 0);
  }
}

}  // namespace quill

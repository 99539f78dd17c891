#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/object/template.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "game/devtools/level_recorder.h"
#include "game/play/course/collectible.h"
#include "game/play/course/record_text.h"
#include "game/play/devices/ropes/chain_builder.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/soldiers/thrower.h"
#include "game/profile/progress/played.h"
#include "tests/game/game_test.h"

namespace quill {

class LevelRecordsTest : public GameTest {
 protected:
  static void Enter(int level, bool isInTower = false) {
    Played::Begin({.kind = isInTower ? Played::Kind::Tower : Played::Kind::Island, .number = level});
  }
};

// What stands in the level, where, and how.
std::string Inventory(const char* text) {
  const Template level("Level", Json::parse(text), Assets::Template);
  EXPECT_EQ(level.Failures(), 0);
  std::vector<std::string> lines;
  for (const char* stage : {"Stage 1", "Stage 2"})
    for (const SceneObject* each : level.Prototype().Find(stage)->Children()) {
      const Vec2 at = each->Position();
      const auto* enemy = each->Get<EnemyController>();
      lines.push_back(fmt::format("{} {} at {:g} {:g}, {:g}°, {}", stage, each->tag.Name(), at.x, at.y,
                                  each->Angle(), enemy && enemy->isOutOfScreen));
    }
  return fmt::format("{}\nstars {}", fmt::join(lines, "\n"),
                     level.Prototype().GetAllInChildren<StarCollectible>(true).size());
}

TEST_F(LevelRecordsTest, BecomeWhatOneWritesByHand) {
  Enter(1);
  EXPECT_EQ(Inventory(R"({ "fields": { "LevelRecords": { "levelInfo": {
    "IsInstantiated": true,
    "ExplosiveBarrels": [null, { "BarrelInfos": [{ "TransformInfo": { "Position": [90, -10, 0] }, "BarrelModel": 1 }] }],
    "Archers": [{ "ArcherInfos": [
      { "TransformInfo": { "Position": [13, 5, 0], "EulerAngles": [0, 0, 0], "LocalScale": [1, 1, 1] }, "IdleType": 3, "IsOutOfScreen": true },
      { "TransformInfo": { "Position": [20, -10, 0] }, "ArcherType": 1 }] }],
    "Balloons": [{ "TransformList": [{ "Position": [24, 12, 0], "EulerAngles": [0, 0, 5] }] }],
    "Stars": { "TransformList": [{ "Position": [-5, 5, 0] }] }
  } } } })"),
            Inventory(R"({ "children": {
    "Stage 1": { "children": [
      { "base": "Archer", "at": [13, 5], "fields": { "GretchinArcher": { "idleType": 3, "isOutOfScreen": true } } },
      { "base": "DemonArcher", "at": [20, -10] },
      { "base": "Balloon", "at": [24, 12], "turn": 5 }
    ] },
    "Stage 2": { "children": [{ "base": "ExplosiveBox", "at": [90, -10] }] },
    "Star": { "base": "LevelStar", "at": [-5, 5] }
  } })"));
}

TEST_F(LevelRecordsTest, TellHowWellSomebodyShoots) {
  Enter(101);
  const Template level("Level", Json::parse(R"({ "fields": { "LevelRecords": { "levelInfo": {
    "IsInstantiated": true,
    "DemonCannoneers": [{ "DemonCannoneerInfos": [
      { "TransformInfo": { "Position": [13, 5, 0] }, "MaxShootingForce": 50, "HitProbabilities": [10, 100] }] }]
  } } } })"),
                       Assets::Template);
  const LaunchForce& launch = level.Prototype().GetInChildren<Thrower>(true)->launch;
  EXPECT_EQ(launch.maxShootingForce, 50);
  EXPECT_EQ(launch.hitProbabilities, (std::vector{10, 100}));
}

TEST_F(LevelRecordsTest, KnowWhatBelongsTogether) {
  struct Case {
    const char *list, *record, *text;
  };
  for (
      const auto& [list, record, text] :
      {// Cables, seen from what they feed.
       Case{"Turrets",
            R"({ "TransformInfo": { "Position": [13, -6, 0] }, "IsPowerDriven": true, "Cooldown": 3,
                     "CableTransforms": [{ "Position": [10, -6, 0] }],
                     "CablePoints": [{ "Vector2Array": [[-6, -1], [1, 0]] }] })",
            R"({ "base": "PowerTurret", "at": [13, -6],
                     "fields": { "TurretController": { "isPowerDriven": true, "coolDown": 3 } },
                     "children": { "Cable 1": { "base": "Cable", "at": [-3.0, 0.0],
                       "fields": { "EdgeCollider": { "points": [[-6, -1], [1, 0]] } } } } })"},
       // A raft's crew, and no barrels beside it.
       Case{"BuoyCollections",
            R"({ "TransformInfo": { "Position": [10, -11, 0] }, "BuoyType": 1,
                     "SwordsmanInfo": { "TransformInfo": { "Position": [12, -11, 0] }, "SwordsmanType": 4 },
                     "BarrelInfos": [{ "TransformInfo": { "Position": [9, -11, 0] } }] })",
            R"({ "base": "Buoy2", "at": [10, -11],
                     "children": { "Rider 1": { "base": "PirateHarpoon", "at": [2.0, 0.0] } } })"},
       // Where a flier may go.
       Case{"FlyingEyeCollections",
            R"({ "TransformInfo": { "Position": [14, -1, 0] }, "EyeType": 2, "FlySpeed": 12,
                     "FlyAreaTransform": { "Position": [15, 0, 0] }, "FlyAreaPoints": [[-2, -1], [4, -1], [4, 4]] })",
            R"({ "base": "BatMinion", "at": [14, -1],
                     "fields": { "BatMinion": { "cruise": { "flySpeed": 12 } } },
                     "children": { "FlyArea": { "at": [1.0, 1.0],
                       "fields": { "PolygonCollider": { "outlines": [[[-2, -1], [4, -1], [4, 4]]] } } } } })"},
       // Rock, point by point.
       Case{
           "IndestructibleGroundsCollections",
           R"({ "TransformInfo": { "Position": [5, 0, 0] }, "SortingOrder": 3,
                     "Spline": [{ "Position": [0, 0] }, { "Position": [6, 0], "LeftTangent": [-1, 1] }] })",
           R"({ "base": "IndestructibleGround", "at": [5, 0], "fields": { "MeshRenderer": { "order": 3 }, "Rock": {
                     "outline": [{ "at": [0, 0] }, { "at": [6, 0], "leftTangent": [-1, 1] }] } } })"}})
    EXPECT_EQ(RecordText::Object(RecordText::Kinds().at(list), Json::parse(record)), Json::parse(text))
        << list;
}

// What hangs or is welded finds its other half by place.
TEST_F(LevelRecordsTest, FindWhatSomethingIsTiedTo) {
  Enter(151);
  const Template level("Level", Json::parse(R"({ "fields": { "LevelRecords": { "levelInfo": {
    "IsInstantiated": true,
    "ChainBuilderCollections": [{ "ChainBuilderInfos": [{
      "TransformInfo": { "Position": [8, 10, 0] }, "HeadType": 1, "ChainLinks": [{}, {}, {}],
      "AttachedObjPosition": [8.1, 10, 0], "attachedObjectTag": "Metal" }] }],
    "ZombieWalkerCollections": [{ "ZombieWalkerInfos": [{
      "TransformInfo": { "Position": [6, -10, 0] }, "LevelState": 2, "LeftX": 4, "RightX": 12 }] }],
    "Metals": [{ "MetalInfos": [
      { "TransformInfo": { "Position": [8, 10, 0] }, "MetalType": "M_Beam_Long1", "IsConnected": true,
        "JointAnchor": [5, 0], "JointConnectedAnchor": [0, 0], "MetalTypeOfConnectedRB": "Metal_Cube_Small" },
      { "TransformInfo": { "Position": [-20, 0, 0] }, "MetalType": "Metal_Cube_Small" },
      { "TransformInfo": { "Position": [13, 10, 0] }, "MetalType": "Metal_Cube_Small", "IsKinematic": true }] }]
  } } }, "children": { "Stage 1": { "children": [{ "name": "Lantern", "base": "Lantern", "at": [5, 7] }] } } })"),
                       Assets::Template);
  EXPECT_EQ(level.Failures(), 0);
  const SceneObject& stage = *Instantiate(level).Find("Stage 1");
  const auto* joint = stage.GetInChildren<FixedJoint>(true);
  EXPECT_EQ(joint->ConnectedBody()->Object().Position(), Vec2(13, 10));
  const auto* chain = stage.GetInChildren<ChainBuilder>(true);
  EXPECT_EQ(chain->attachChainTo.Get(), joint->Get<Body>());
  EXPECT_EQ(chain->links, 3);
  EXPECT_EQ(stage.Find("Lantern/woodHinge")->Get<HingeJoint>()->ConnectedBody(), joint->Get<Body>());
  EXPECT_EQ(stage.Find("rightObstacle 1")->Position(), Vec2(12, 0));
}

TEST_F(LevelRecordsTest, FillAStageWithWhatItsSeasonKnows) {
  struct Case {
    int level;
    bool isInTower;
    std::string_view objects;
  };
  for (const Case& each : {Case{50, false, "Archers Giants Shield"},
                           {51, false, "Archers Giants Metals Shield"},
                           {300, false, "Archers Trampoline Metals Shield"},
                           {301, false, "Archers Shield"},
                           {0, false, "Archers Shield"},
                           {60, true, "Archers Metals Shield"}}) {
    Enter(each.level, each.isInTower);
    const Template level("Level", Json::parse(R"({ "fields": { "LevelRecords": { "levelInfo": {
      "IsInstantiated": true,
      "TrampolineCollections": [{ "TrampolineInfos": [{ "TransformInfo": { "Position": [5, 0, 0] } }] }],
      "Shields": [{ "ShieldInfos": [{ "TransformInfo": { "Position": [4, 0, 0] } }] }],
      "Metals": [{ "MetalInfos": [{ "TransformInfo": { "Position": [3, 0, 0] }, "MetalType": 127 }] }],
      "Giants": [{ "GiantInfos": [{ "TransformInfo": { "Position": [2, 0, 0] } }] }],
      "Archers": [{ "ArcherInfos": [{ "TransformInfo": { "Position": [1, 0, 0] } }] }]
    } } } })"),
                         Assets::Template);
    std::vector<std::string> names;
    for (const SceneObject* object : level.Prototype().Find("Stage 1")->Children())
      names.push_back(object->name.substr(0, object->name.find_first_of(" C")));
    EXPECT_EQ(fmt::format("{}", fmt::join(names, " ")), each.objects) << each.level;
  }
}

// Each half is made from the other.
TEST_F(LevelRecordsTest, TellTheSameAsText) {
  struct Case {
    const char *list, *record, *text;
  };
  for (
      const auto& [list, record, text] :
      {Case{
           "SharkCollections",
           R"({ "TransformInfo": { "Position": [30, -10, 0] }, "StayPosition": { "Position": [-9, 0, 0] },
                  "Geysers": [{ "TransformInfo": { "Position": [10, -10, 0] }, "TargetHeight": 0.5 },
                              { "TransformInfo": { "Position": [4, -10, 0] } }, { "TransformInfo": { "Position": [0, -10, 0] } }],
                  "WalkSpeed": 4 })",
           R"({ "base": "Shark", "at": [30, -10], "fields": { "BossShark": { "walkSpeed": 4 } }, "children": {
                  "stayPosition": { "at": [-9, 0] },
                  "lowGeyser": { "at": [-20, 0], "fields": { "Geyser": { "_targetHeight": 0.5 } } },
                  "lowGeyser2": { "at": [-26, 0] }, "highGeyser": { "at": [-30, 0] } } })"},
       // The root keeps the areas, the eye flies.
       Case{"DemonBossEyeCollections",
            R"({ "TransformInfo": { "Position": [20, 2, 0] }, "EyeTransformInfo": { "Position": [23, 4, 0] },
                  "HealthPoints": 4, "EyesRotationSpeed": 60 })",
            R"({ "base": "DemonEyeBoss", "at": [20, 2], "children": { "Figure": { "at": [3, 2] } },
                  "fields": { "Wounds": { "health": 4 }, "FlyingEyeBoss": { "eyesRotationSpeed": 60 } } })"},
       Case{
           "BossJellyCollections",
           R"({ "TransformInfo": { "Position": [30, 0, 0] }, "ShootingPointX": 12, "SpawnPointTransformX": 25 })",
           R"({ "base": "JellyBoss", "at": [30, 0],
                  "children": { "shootingPosition": { "at": [-18, 0] }, "jellySpawnPosition": { "at": [-5, 0] } } })"},
       Case{
           "Metals",
           R"({ "TransformInfo": { "Position": [3, 0, 0], "EulerAngles": [0, 0, 90] }, "MetalType": 127, "SortingOrder": 2 })",
           R"({ "base": "M_Beam_Long1", "at": [3, 0], "turn": 90, "fields": { "SpriteRenderer": { "order": 2 } } })"}}) {
    const Json& kind = RecordText::Kinds().at(list);
    const nlohmann::json wanted = Json::parse(record), object = Json::parse(text);
    EXPECT_EQ(nlohmann::json(RecordText::Object(kind, Json::parse(record))), object);
    EXPECT_EQ(nlohmann::json(RecordText::Record(kind, Json::parse(text)).value_or(nullptr)), wanted);
  }
}

// Everything that does something in the level, wherever it hangs.
std::vector<std::string> Everything(const Json& text) {
  const Template level("Level", text, Assets::Template);
  EXPECT_EQ(level.Failures(), 0);
  std::vector<std::string> all;
  for (const Component* each : level.Prototype().GetAllInChildren<Component>(true)) {
    const SceneObject& object = each->Object();
    if (&object != &level.Prototype())
      all.push_back(fmt::format("{} {} at {:.3f} {:.3f}, {:.3f}°", object.tag.Name(), each->TypeOfThis().name,
                                object.Position().x, object.Position().y, object.Angle()));
  }
  std::ranges::sort(all);
  return all;
}

TEST_F(LevelRecordsTest, KeepALevelAsItIs) {
  for (const std::string name : {"48", "86", "124", "181", "229", "282", "Tower_3"}) {
    Enter(std::atoi(name.c_str()), name.starts_with("Tower"));
    const Json level = *ReadJsonFile(ListAssets({"levels"}).at("Level_" + name));
    const Json recorded = WithRecords(level);
    EXPECT_TRUE(recorded["fields"]["LevelRecords"]["levelInfo"].contains("Archers")) << name;
    const auto before = Everything(level), after = Everything(recorded);
    std::vector<std::string> changed;
    std::ranges::set_symmetric_difference(before, after, std::back_inserter(changed));
    EXPECT_THAT(changed, testing::IsEmpty()) << name;
  }
}

}  // namespace quill

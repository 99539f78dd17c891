#include <fmt/ranges.h>

#include "engine/assets/assets.h"
#include "engine/object/template.h"
#include "game/play/course/collectible.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/soldiers/thrower.h"
#include "tests/game/game_test.h"

namespace quill {

using LevelRecordsTest = GameTest;

// What stands in the level, where, and how.
std::string Inventory(const char* text) {
  const Template level("Level", Json::parse(text), Assets::Template);
  EXPECT_EQ(level.Failures(), 0);
  std::vector<std::string> lines;
  for (const char* stage : {"Stage 1", "Stage 2"})
    for (const SceneObject* each : level.Prototype().Find(stage)->Children()) {
      const Vec2 at = each->Position();
      const auto* enemy = each->Get<EnemyController>();
      lines.push_back(fmt::format("{} {} at {:g} {:g}, {:g}°, {}", stage, each->tag, at.x, at.y,
                                  each->Angle(), enemy && enemy->isOutOfScreen));
    }
  return fmt::format("{}\nstars {}", fmt::join(lines, "\n"),
                     level.Prototype().GetAllInChildren<StarCollectible>(true).size());
}

TEST_F(LevelRecordsTest, BecomeWhatOneWritesByHand) {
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

}  // namespace quill

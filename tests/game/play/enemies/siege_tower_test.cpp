/*
 * Puts a siege tower into a running level and checks what hurts it, what drops off it and how it
 * kills the player. The fixture's constructor enters play and spawns the tower, and each test then
 * works on it through `object`. Tests strike the tower or destroy parts by name, then run the
 * clock before checking, since the effects take game time.
 */
#include "game/play/enemies/vehicles/siege_tower.h"

#include "engine/physics/body.h"
#include "game/play/enemies/troop.h"
#include "game/play/enemies/wounds.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class SiegeTowerTest : public PlayerTest {
 protected:
  SiegeTowerTest() {
    Enter();
    Add<LevelProgression>().IsInitialized = true;
    object = Assets::Instantiate("SiegeTower", {.position = Vec2{60, 0}});
    Run(1);
  }

  SceneObject& Part(const char* name) const { return *object->Find("Figure/Parts/" + std::string(name)); }
  int Health() const { return object->Get<Wounds>()->Health(); }

  // A second after the last one.
  int HealthAfter(DamageArgs hit) const {
    // Waiting comes before the strike, so health is read right after the hit, with no time run in
    // between.
    Run(1.1);
    Strike(*object, hit);
    return Health();
  }

  Ref<SceneObject> object;
};

TEST_F(SiegeTowerTest, OnlyItsCookerCanBeHurt) {
  const Vec2 cooker = object->Find("Figure/Machine/cooker/Center")->Position();
  EXPECT_EQ(HealthAfter({.From = cooker + Vec2{0, 8}}), 3);
  EXPECT_EQ(HealthAfter({.From = cooker}), 2);
  // A plain hit from this same offset left health at 3, but a nuke takes a point from there.
  EXPECT_EQ(HealthAfter({.Type = KillerType::Nuke, .From = cooker + Vec2{0, 8}}), 1);
  EXPECT_EQ(HealthAfter({.From = cooker}), 0);
  Run(3);
  EXPECT_FALSE(object->Find("Figure/Machine/hammer")) << "it flew apart";
}

TEST_F(SiegeTowerTest, LightningStrikesTheRodAsLongAsTheRoofHolds) {
  const DamageArgs lightning{.Bones = SkeletonType::Regular};
  EXPECT_EQ(HealthAfter(lightning), 3);
  Part("Roof").Destroy();
  EXPECT_EQ(HealthAfter(lightning), 2);
}

TEST_F(SiegeTowerTest, WhatNothingCarriesFalls) {
  // References are taken up front because `Part` dereferences a lookup by path, which can't find a
  // part once it has lost its parent.
  const std::vector<Ref<SceneObject>> carried{Part("Roof"), Part("Platform"), Part("Spices")},
      below{Part("Dresser")};
  Part("Cover").Destroy();
  Run(0.5);
  for (const auto& each : carried) EXPECT_TRUE(each->Parent()) << each->name;
  // Losing the cover alone drops nothing; with the drawers gone too, all three come loose within
  // 0.1 seconds.
  Part("Drawers").Destroy();
  Run(0.1);
  for (const auto& each : carried) EXPECT_FALSE(each->Parent()) << each->name;
  for (const auto& each : below) EXPECT_TRUE(each->Parent()) << each->name;
}

TEST_F(SiegeTowerTest, ItsMalletFellsWhoeverLetsItCome) {
  // With the crew gone, the player's death can't be put down to them.
  for (const char* crew : {"cannoneer", "archerTop", "archerBottom"}) object->Find(crew)->Destroy();
  object->SetPosition(holder->Object().Position() + Vec2{18, 0});
  LevelEvents::attackedCastleEvent.Raise();
  Run(3);
  EXPECT_GT(Player().healthPoints, 0);
  Run(10);
  EXPECT_EQ(Player().healthPoints, 0);
}

}  // namespace quill

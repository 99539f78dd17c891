#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "game/base/coroutines_manager.h"
#include "game/base/tags.h"
#include "game/play/devices/power/device_button.h"
#include "game/play/devices/power/fan_controller.h"
#include "game/play/devices/traps/dynamite_controller.h"
#include "game/play/devices/traps/fuse.h"
#include "game/play/devices/traps/ground_spikes.h"
#include "game/play/devices/traps/volcano_fireball.h"
#include "game/play/hits/blast_controller.h"
#include "game/play/level/level_progression.h"
#include "game/play/shots/enemy/enemy_fireball.h"
#include "game/play/shots/projectile.h"
#include "game/play/structures/metal_barricade.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

// Uses the level "TrapsYard". A button activates two traps, each with an archer on it: forks that thrust up
// from the ground, and a spiked head. An explosive charge lies at the end of a fuse.
class TrapsTest : public PlayerTest {
 protected:
  TrapsTest() {
    Enter();
    Add<CoroutinesManager>();
    Assets::Instantiate("Level_TrapsYard"_template);
    level = LevelProgression::Instance();
    level->_stages[0].stageEnemies.clear();
    for (Enemy* each : World::FindAll<Enemy>()) level->_stages[0].stageEnemies.push_back(each);
    level->IsInitialized = true;
    level->levelInitialized.Raise();
    Run(0.1);
  }

  std::size_t Alive() const { return level->GetAliveEnemies().size(); }

  LevelProgression* level;
};

TEST_F(TrapsTest, ButtonActivatesAllItsTraps) {
  auto& button = *World::FindObject("Button")->Get<DeviceButton>();
  int pushes = 0;
  button.activated.Add(&button, [&] { ++pushes; });
  button.Push();
  Run(0.6);
  EXPECT_EQ(Alive(), 1u);
  button.Push();
  EXPECT_EQ(pushes, 1) << "the button can't be pushed again before it has sprung back";
  Run(1);
  const SceneObject& fork = *World::FindObject("Forks")->GetInChildren<GroundSpike>()->Object().Find("head");
  const double rest = fork.Position().y;
  button.Push();
  EXPECT_EQ(pushes, 2);
  Run(0.6);
  EXPECT_GT(fork.Position().y, rest);
}

// Objects that have come to rest on the forks are asleep. The forks must hit them nevertheless.
TEST_F(TrapsTest, ForkTrapHitsSleepingBodies) {
  SceneObject& forks = *Assets::Instantiate(
      "GroundSpikes"_template, {.position = Vec2{0, 60}, .parent = World::FindObject("Stage 1")});
  const Ref<SceneObject> block = Assets::Instantiate("StoneBlock"_template, {.position = Vec2{0, 63.3}});
  block->Get<Body>()->Wake();
  Run(3);
  ASSERT_FALSE(block->Get<Body>()->Awake());
  forks.Get<GroundSpikes>()->ActivateDevice();
  Run(1);
  EXPECT_FALSE(block);
}

TEST_F(TrapsTest, OnlyALaserBeamBreaksAForkTrap) {
  auto& forks = *World::FindObject("Forks")->Get<GroundSpikes>();
  for (const DamageArgs& blow :
       {DamageArgs{.BalkDamage = 300, .Blast = Destruction{.Radius = 2.3}},
        DamageArgs{.BalkDamage = 810, .CustomData = Tags::BilliardBall},
        DamageArgs{.BossDamage = 0, .BalkDamage = DamageArgs::damageThatBreaksAll}}) {
    forks.Damage(blow);
    EXPECT_TRUE(forks.HasPower());
  }
  forks.Damage({.BalkDamage = 300, .CustomData = Tags::LaserBeam});
  EXPECT_FALSE(forks.HasPower());
}

TEST_F(TrapsTest, AFuseLitInTheMiddleBurnsBothWays) {
  Ref<SceneObject> charge = World::FindObject("Charge");
  auto& fuse = *charge->GetInChildren<Fuse>();
  fuse.burningSpeed = 0.1;
  const Polyline line{fuse.Get<EdgeCollider>()->Points()};
  const double distance = 4, left = line.Length() - distance;
  // The explosion only reaches the fuse with its edge.
  Explosion().Burst(fuse.Object().ToWorld(line.At(distance)) + Vec2{0, 3});
  Run(0.04);
  EXPECT_EQ(World::FindAll<Fuse>().size(), 2u);
  Run(distance / 0.1 * 0.02 + 0.1);
  EXPECT_EQ(World::FindAll<Fuse>().size(), 1u) << "the part toward the free end must have burnt down";
  EXPECT_TRUE(charge);
  Run((left - distance) / 0.1 * 0.02);
  EXPECT_FALSE(charge);
  EXPECT_EQ(Alive(), 2u);
}

TEST_F(TrapsTest, SlowBallDoesNotSetOffACharge) {
  for (const auto& [speed, goesOff] : {std::pair{4.0, false}, {30.0, true}}) {
    const Ref<SceneObject> charge = Assets::Instantiate("Dynamite"_template, {.position = Vec2{0, 60}});
    SceneObject& ball = *Assets::Instantiate("StoneCannonBall"_template, {.position = Vec2{-2.4, 60}});
    ball.SetActive(true);
    ball.Get<Projectile>()->Shoot({1, 0}, speed);
    Run(0.3);
    EXPECT_EQ(!charge, goesOff) << speed;
    ball.DestroyNow();
  }
}

TEST_F(TrapsTest, AFireLightsAFuseWhereItBurns) {
  const auto& fuse = *World::FindObject("Charge")->GetInChildren<Fuse>();
  const Polyline line{fuse.Get<EdgeCollider>()->Points()};
  Assets::Instantiate("FireRadius"_template, {.position = fuse.Object().ToWorld(line.At(4))})
      ->SetActive(true);
  Run(0.1);
  EXPECT_EQ(World::FindAll<Fuse>().size(), 2u);
}

TEST_F(TrapsTest, FlamesThatMeetPutEachOtherOut) {
  const Ref<SceneObject> charge = World::FindObject("Charge");
  const Ref<Fuse> fuse = charge->GetInChildren<Fuse>();
  fuse->burningSpeed = 0.1;
  const std::vector<Vec2> ends = fuse->Get<EdgeCollider>()->Points();
  fuse->SetOnFire(fuse->Object().ToWorld(ends.front()));
  Run(0.2);
  fuse->SetOnFire(fuse->Object().ToWorld(ends.back()));
  Run(3);
  EXPECT_FALSE(fuse);
  EXPECT_TRUE(charge);
}

TEST_F(TrapsTest, VolcanoPausesAfterANearbyExplosion) {
  auto& volcano =
      *Assets::Instantiate("VolcanoFireball"_template, {.position = Vec2{80, 0}})->Get<VolcanoFireball>();
  const auto hasSpat = [] { return World::Find<EnemyFireball>() != nullptr; };
  Run(7.9);
  EXPECT_TRUE(volcano.IsActive() && !hasSpat());
  Run(1.2);
  EXPECT_TRUE(hasSpat());

  Explosion().Burst({73.9, 0});
  Run(0.1);
  EXPECT_TRUE(volcano.IsActive()) << "an explosion this far away must not stop the volcano";
  BlastController::Spawn({77, 5}, 4, 150, 0.14);
  Run(0.2);
  EXPECT_TRUE(volcano.IsActive()) << "a falling ball must not stop the volcano";
  Explosion().Burst({74.1, 0});
  Run(0.1);
  EXPECT_FALSE(volcano.IsActive());
  Run(8.8);
  EXPECT_FALSE(volcano.IsActive());
  Run(0.2);
  EXPECT_TRUE(volcano.IsActive());
}

TEST_F(TrapsTest, OnlyBunkerBombsExplodeInACellar) {
  Assets::Instantiate("BombCellar"_template, {.position = Vec2{0, 40}});
  for (const auto& [name, goesOff] :
       {std::pair{"RegularRocket"_template, false}, {"BunkerBomb"_template, true}}) {
    SceneObject& made = *Assets::Instantiate(name, {.position = Vec2{0, 46}});
    const Ref<Projectile> shot = made.Get<Projectile>();
    made.SetActive(true);
    shot->Shoot({0, -1}, 20);
    Run(0.4);
    EXPECT_EQ(!shot, goesOff) << name;
    if (shot) made.DestroyNow();
  }
}

TEST_F(TrapsTest, BunkerBombsBoreThroughGirdersAndBreakFans) {
  SceneObject& stage = *World::FindObject("Stage 1");
  Assets::Instantiate("M_Beam_Long1"_template, {.position = Vec2{0, 40}, .parent = &stage});
  const auto& fan = *Assets::Instantiate("PowerFan1"_template, {.position = Vec2{20, 40}, .parent = &stage});
  Run(0.1);
  for (const double x : {-3, 20}) {
    SceneObject& bomb = *Assets::Instantiate("BunkerBomb"_template, {.position = Vec2{x, 46}});
    bomb.SetActive(true);
    bomb.Get<Projectile>()->Shoot({0, -1}, 20);
  }
  Run(0.5);
  EXPECT_EQ(World::FindAll<MetalDestructible>().size(), 2u) << "the girder must break into two halves";
  EXPECT_FALSE(fan.Get<FanController>()->HasPower());
}

TEST_F(TrapsTest, DevicesBreakWhenTheirSupportIsGone) {
  SceneObject& stage = *World::FindObject("Stage 1");
  const Ref<SceneObject> block =
      Assets::Instantiate("StoneBlock"_template, {.position = Vec2{0, 40}, .parent = &stage});
  const auto& fan =
      *Assets::Instantiate("SkullFan1"_template, {.position = Vec2{-2, 42.75}, .parent = &stage});
  const Ref<SceneObject> trampoline = Assets::Instantiate(
      "Trampoline"_template, {.position = Vec2{1.2, 44.5}, .angle = 90, .parent = &stage});
  const Ref<SceneObject> spikes =
      Assets::Instantiate("SpikedTrap1"_template, {.position = Vec2{0, 38.3}, .parent = &stage});
  Run(0.5);
  EXPECT_TRUE(fan.Get<FanController>()->HasPower());
  block->Destroy();
  Run(1.5);
  EXPECT_FALSE(fan.Get<FanController>()->HasPower());
  EXPECT_FALSE(trampoline);
  EXPECT_FALSE(spikes);
}

TEST_F(TrapsTest, FuseThatIsAttachedToNothingFalls) {
  const SceneObject& fuse = *Assets::Instantiate("Fuse"_template, {.position = Vec2{0, 60}});
  Run(3);
  EXPECT_LT(fuse.Position().y, 0);
  const double lies = fuse.Position().y;
  Run(1);
  EXPECT_EQ(fuse.Position().y, lies);
}

TEST_F(TrapsTest, LavaFlowsIntoAnAdjacentCrater) {
  const BoxCollider& lava =
      *Assets::Instantiate("Lava"_template, {.position = Vec2{-50, -12}})->Get<BoxCollider>();
  Run(0.1);
  const Rect before = lava.Bounds();
  Explosion().DamageGround({-30, -10});
  EXPECT_EQ(lava.Bounds(), before);
  Explosion().DamageGround({-42, -10});
  EXPECT_EQ(lava.Bounds().min, before.min);
  EXPECT_NEAR(lava.Bounds().max.x, before.max.x + 5, 1.5);
}

TEST_F(TrapsTest, TallThingsSinkIntoLavaInsteadOfVanishing) {
  constexpr double surface = 20, largestStep = 1;
  Assets::Instantiate("Lava"_template, {.position = Vec2{-50, surface}});
  SceneObject& column = *Assets::Instantiate("StoneColumn"_template, {.position = Vec2{-50, surface + 4}});
  column.Get<Body>()->SetVelocity({0, -5});
  const Sprite* const picture = column.Get<SpriteRenderer>()->sprite;
  const auto highestPoint = [&] {
    double highest = surface;
    for (const SpriteRenderer* each : World::FindAll<SpriteRenderer>())
      if (each->sprite == picture) highest = std::max(highest, each->Bounds().max.y);
    return highest;
  };
  for (double before = highestPoint(), now; before > surface; before = now) {
    Run(0.02);
    now = highestPoint();
    ASSERT_LT(before - now, largestStep);
  }
}

}  // namespace quill

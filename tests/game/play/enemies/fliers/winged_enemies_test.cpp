#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "engine/render/line_renderer.h"
#include "engine/render/particle_system.h"
#include "game/base/layer.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/fliers/balloon.h"
#include "game/play/enemies/fliers/cruise.h"
#include "game/play/enemies/fliers/winged_enemy.h"
#include "game/play/enemies/wounds.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/shots/enemy/enemy_fireball.h"
#include "game/play/structures/rope.h"
#include "game/ui/sound/hum.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class WingedEnemiesTest : public PlayerTest {
 protected:
  WingedEnemiesTest() {
    Enter();
    Add<SoundManager>();
    Add<LevelProgression>().IsInitialized = true;
  }

  EnemyController& Put(const std::string& kind, Vec2 place) {
    auto& enemy = *Assets::Instantiate(kind, {.position = place})->Get<EnemyController>();
    enemy.enemyDied.Add(&enemy, [this] { ++deaths; });
    Run(1);
    return enemy;
  }

  static SceneObject& PutZombie(const char* type, Vec2 place) {
    const Json text{{"base", "ZombieFlyer"}, {"fields", {{"ZombieFlyer", {{"zombieType", type}}}}}};
    return Instantiate(Template("Flier", text, Assets::Template), {.position = place});
  }

  // `block` lists the coordinates of two opposite corners of the rock.
  static void PutRock(const char* block) {
    const std::string text = fmt::format(
        R"({{"base": "IndestructibleGround", "fields": {{"LooseRock": null, "Rock": {{"block": [{}]}}}}}})",
        block);
    Instantiate(Template("Rock", Json::parse(text), Assets::Template),
                {.parent = &SceneObject::Create("Stage")});
  }

  int deaths = 0;
};

TEST_F(WingedEnemiesTest, MoveWithinTheirFlyArea) {
  SceneObject& flier = SceneObject::Create("Flier");
  auto& area = SceneObject::Create("Area").Add<PolygonCollider>();
  area.SetTrigger(true);
  area.SetPoints({{0, 0}, {20, 0}, {20, 4}, {4, 4}, {4, 20}, {0, 20}});
  Cruise cruise;
  cruise.SetFlyArea(area);
  for (int i = 0; i < 20; ++i) {
    const Vec2 from = flier.Position();
    bool isThere = false;
    cruise.FlyToNextPlace(flier, [&isThere] { isThere = true; });
    Run(4.1);
    EXPECT_TRUE(isThere);
    EXPECT_TRUE(area.Contains(flier.Position()));
    EXPECT_GT(Distance(from, flier.Position()), 7);
  }
}

TEST_F(WingedEnemiesTest, DontBeatTheirWingsInStep) {
  const auto put = [](Vec2 place) {
    return Assets::Instantiate("Parrot"_template, {.position = place})->GetInChildren<Animator>();
  };
  const Animator &one = *put({0, 0}), &other = *put({12, 0});
  Run(5);
  EXPECT_GT(std::abs(one.NormalizedTime() - other.NormalizedTime()), 0.05);
}

// The fly areas of some enemies extend into rock or beyond the view.
TEST_F(WingedEnemiesTest, FlyNeitherIntoRockNorOutOfView) {
  const Stage& stage = LevelProgression::Instance()->_stages.emplace_back();
  PutRock("6, 7, 24, 9");
  PutRock("22, -10, 24, 9");
  for (const char* kind : {"FlyingEye", "Parrot", "FlyingGunner", "FlyingMachine", "Copter", "ZombieFlyer"}) {
    SCOPED_TRACE(kind);
    for (const Vec2 place : {Vec2{15, -6}, Vec2{-4, 9}}) {
      EnemyController& flier = Put(kind, place);
      LevelEvents::attackedCastleEvent.Raise();
      Run(5);
      for (int i = 0; i < 300; ++i) {
        Run(0.1);
        ASSERT_FALSE(flier.isDead);
        const Vec2 middle = flier.Middle();
        EXPECT_FALSE(Physics::FirstAtPoint(middle, {.layers = Layer::allGround, .triggers = false}));
        EXPECT_TRUE(stage.VisibleArea().Contains(middle)) << middle.x << " " << middle.y;
      }
      flier.Object().DestroyNow();
    }
  }
}

TEST_F(WingedEnemiesTest, ThrowersPauseOnlyWhileThePostmanIsDead) {
  for (const char* kind :
       {"FlyingEye", "BatMinion", "Parrot", "Copter", "FlyingGunner", "FlyingMachine", "GiantDemonWizard"}) {
    SCOPED_TRACE(kind);
    EnemyController& enemy = Put(kind, {15, 3});
    Player().healthPoints = 1000;
    LevelEvents::attackedCastleEvent.Raise();
    Run(60);
    EXPECT_LT(Player().healthPoints, 1000);
    Player().GOD_MODE = {};
    Player().ReceiveDamage(1000, {}, nullptr);
    Run(5);
    for (int i = 0; i < 20; ++i) {
      Run(1);
      EXPECT_FALSE(World::Find<EnemyFireball>());
    }
    holder->RespawnPlayer(false);
    Run(4);
    Player().healthPoints = 1000;
    Run(60);
    EXPECT_LT(Player().healthPoints, 1000);
    for (int i = 0; i < 2; ++i) enemy.Damage({.Type = KillerType::Nuke, .BossDamage = 5});
    EXPECT_EQ(std::exchange(deaths, 0), 1);
    Run(8);
    EXPECT_FALSE(World::Find<EnemyController>());
  }
}

TEST_F(WingedEnemiesTest, FallSilentWhenTheyDie) {
  for (const char* kind : {"Parrot", "PirateParrot", "DroneCorkscrew", "PumpkinWitch"}) {
    SCOPED_TRACE(kind);
    EnemyController& enemy = Put(kind, {15, 3});
    enemy.Damage({.Type = KillerType::Nuke, .BossDamage = 5, .Bones = SkeletonType::Regular});
    for (const Hum* each : enemy.Object().GetAllInChildren<Hum>()) EXPECT_FALSE(each->Enabled());
    enemy.Object().DestroyNow();
  }
}

// Zombie flyers of the first stage exist before the level starts, those of later stages start out of sight.
TEST_F(WingedEnemiesTest, ZombieFlyersHangOnTightRopes) {
  auto& level = *LevelProgression::Instance();
  for (const char* type : {"TypeA", "TypeB", "TypeC", "TypeD", "TypeE", "TypeF"})
    for (const double x : {15, 90}) {
      SCOPED_TRACE(fmt::format("{} at {}", type, x));
      level.IsInitialized = x > 50;
      SceneObject& flier = PutZombie(type, {x, 3});
      Run(1);
      if (!std::exchange(level.IsInitialized, true)) level.levelInitialized.Raise();
      Run(1);
      const Polyline rope{flier.GetInChildren<Rope>()->Get<LineRenderer>()->points};
      EXPECT_LT(rope.Length(), 1.1 * Distance(rope.points.front(), rope.points.back()));
      flier.DestroyNow();
    }
}

TEST_F(WingedEnemiesTest, BalloonsOfDeadZombieFlyersFlyAwayWithTheirRopes) {
  for (const char* type : {"TypeA", "TypeB", "TypeC", "TypeD", "TypeE", "TypeF"})
    for (const bool isTorn : {false, true}) {
      SCOPED_TRACE(fmt::format("{}, torn: {}", type, isTorn));
      SceneObject& flier = PutZombie(type, {15, 3});
      Run(1);
      const auto& balloon = flier.GetInChildren<Balloon>()->Object();
      const auto& rope = *flier.GetInChildren<Rope>()->Get<LineRenderer>();
      const double height = balloon.Position().y, length = Polyline{rope.points}.Length();
      flier.Get<EnemyController>()->Die({.From = isTorn ? Vec2{13, 4} : Vec2{}});
      Run(2);
      EXPECT_GT(balloon.Position().y, height + 10);
      EXPECT_LT(Polyline{rope.points}.Length(), 1.3 * length);
      flier.DestroyNow();
    }
}

TEST_F(WingedEnemiesTest, ParrotsDiveAtThePostmanSideBySide) {
  int healthAtLast = 0;  // the postman's health when the last parrot dies
  for (const double x : {14.0, 16.0}) {
    auto& parrot = Put("PirateParrot", {x, 3});
    parrot.enemyDied.Add(&parrot, [&] { healthAtLast = Player().healthPoints; });
  }
  LevelEvents::attackedCastleEvent.Raise();
  Run(15);
  EXPECT_EQ(Player().healthPoints, 100);
  Run(8);
  EXPECT_EQ(healthAtLast, 20);
  EXPECT_EQ(deaths, 2);
}

TEST_F(WingedEnemiesTest, ParrotReachesThePostmanFromANarrowHole) {
  PutRock("16, -10, 18, 4");
  PutRock("5, -10, 7, 0");
  const Template parrot("Parrot", Json::parse(R"({"base": "PirateParrot", "children": {"FlyArea": {
      "fields": {"PolygonCollider": {"outlines": [[[-1, -1], [1, -1], [1, 1], [-1, 1]]]}}}}})"),
                        Assets::Template);
  Instantiate(parrot, {.position = Vec2{13, -3}});
  Run(1);
  LevelEvents::attackedCastleEvent.Raise();
  Run(26);
  EXPECT_EQ(Player().healthPoints, 60);
}

TEST_F(WingedEnemiesTest, DyingParrotDropsItsBombOnOtherEnemies) {
  Put("Swordsman", {15, -10});
  Put("PirateParrot", {15, 3}).Damage({});
  EXPECT_EQ(deaths, 1);
  Run(2);
  EXPECT_EQ(deaths, 2);
}

TEST_F(WingedEnemiesTest, DemonEyeSummonsEyesFirstAroundItselfAndThenInFront) {
  EnemyController& mother = Put("DemonEyeBoss", {18, 4});
  const auto onRing = [] {
    const auto all = World::FindAll<WingedEnemy>();
    return std::ranges::count_if(all, [](const WingedEnemy* each) { return each->IsRidingOnBoss(); });
  };
  mother.Damage({});
  Run(1.2);
  EXPECT_EQ(onRing(), 5);
  EXPECT_FALSE(mother.Object().Find("Figure/curler3"));
  EXPECT_TRUE(mother.Object().Find("Figure/curler2"));
  mother.Damage({});
  Run(1.2);
  EXPECT_EQ(onRing(), 0);
  mother.Damage({});
  for (const WingedEnemy* each : World::FindAll<WingedEnemy>()) EXPECT_TRUE(each->isDead);
}

TEST_F(WingedEnemiesTest, HitInterruptsTheWitchsShot) {
  EnemyController& witch = Put("PumpkinWitch", {18, 0});
  Player().healthPoints = 1000;
  LevelEvents::attackedCastleEvent.Raise();
  const auto& charm = *witch.Object().Find("Figure/pumpkin/ShootFX/shootFX")->Get<ParticleSystem>();
  for (int i = 0; i < 3; ++i) {
    for (double waited = 0; !charm.IsPlaying() && waited < 20; waited += 0.1) Run(0.1);
    witch.Damage({});
    EXPECT_FALSE(charm.IsPlaying());
    const Vec2 there = witch.Object().Position();
    Run(1.3);
    EXPECT_FALSE(World::Find<EnemyFireball>());
    Run(2);
    EXPECT_GT(Distance(there, witch.Object().Position()), 1);
  }
  witch.Damage({});
  EXPECT_EQ(deaths, 1);
}

TEST_F(WingedEnemiesTest, CopterIsOnlyHurtAtItsEngineAndThroughItsHatch) {
  EnemyController& copter = Put("Copter", {15, 3});
  const Vec2 engine = copter.Object().Find("Figure/engine")->Position() + Vec2{0, 1};
  const Vec2 hatch = copter.Object().Find("Figure/hull/Mouth")->Position() - Vec2{2, 0};
  const Vec2 skid = copter.Object().Find("Figure/skid")->Position();
  const Wounds& wounds = *copter.Get<Wounds>();
  const auto harmOf = [&](const DamageArgs& hit) {
    const int before = wounds.Health();
    copter.Damage(hit);
    Run(1.1);
    return before - wounds.Health();
  };
  EXPECT_EQ(harmOf({.From = skid}), 0);
  EXPECT_EQ(harmOf({.From = hatch}), 0);
  EXPECT_EQ(harmOf({.Type = KillerType::Grenade, .From = hatch}), 1);
  EXPECT_EQ(harmOf({.Type = KillerType::Nuke, .From = skid}), 1);
  EXPECT_EQ(harmOf({.From = engine}), 2);
}

TEST_F(WingedEnemiesTest, BothShotsOfAFlyingMachineHitOrMissTogether) {
  const Template machine("Machine", Json::parse(R"({"base": "FlyingMachine", "fields": {"FlyingMachine": {
      "launch": {"hitProbabilities": [100, 0], "missVariantionNegative": 40, "missVariantionPositive": 40}}}})"),
                         Assets::Template);
  Instantiate(machine, {.position = Vec2{15, 3}});
  Run(1);
  Player().healthPoints = 1000;
  LevelEvents::attackedCastleEvent.Raise();
  Run(8);
  EXPECT_EQ(Player().healthPoints, 970);
}

TEST_F(WingedEnemiesTest, BurningFlyingMachineTakesDelayedDamageUnlessHitMeanwhile) {
  for (const bool isHit : {false, true}) {
    EnemyController& machine = Put("FlyingMachine", {15, 3});
    machine.OnChildParticleHit(machine.Object());
    Run(1);
    EXPECT_EQ(machine.Get<Wounds>()->Health(), 2);
    if (isHit) machine.Damage({});
    Run(2);
    EXPECT_EQ(machine.Get<Wounds>()->Health(), 1);
  }
}

TEST_F(WingedEnemiesTest, FlamesDisappearWithABurntParrot) {
  auto& emitter = *Assets::Instantiate("ParticleEmitter"_template)->Get<ParticleEmitter>();
  EnemyController& parrot = Put("PirateParrot", {15, 3});
  parrot.OnChildParticleHit(parrot.Object());
  Run(4);
  EXPECT_TRUE(parrot.isDead);
  EXPECT_FALSE(emitter.enemyBurn->IsAlive());
}

TEST_F(WingedEnemiesTest, FlamesFallWithABurntEye) {
  auto& emitter = *Assets::Instantiate("ParticleEmitter"_template)->Get<ParticleEmitter>();
  EnemyController& eye = Put("FlyingEye", {15, 8});
  eye.OnChildParticleHit(eye.Object());
  Run(3);
  ASSERT_TRUE(emitter.enemyBurn->IsAlive());
  EXPECT_LT(emitter.enemyBurn->Bounds().max.y, 0);
}

TEST_F(WingedEnemiesTest, DragonIsHurtMostAtItsCrystal) {
  const Template black(
      "Black",
      Json::parse(
          R"({"base": "GiantDemonWizard", "fields": {"GiantWizardController": {"wizardType": "Dragon"}}})"),
      Assets::Template);
  auto& wizard = *Instantiate(black, {.position = Vec2{10, -10}}).Get<EnemyController>();
  LevelProgression& level = *LevelProgression::Instance();
  level._stages.emplace_back().stageEnemies = {wizard};
  Run(1);
  wizard.Damage({.BossDamage = 5});
  CallMethod(wizard, "Shoot");  // in the middle of the wizard's throw
  Run(1.5);
  wizard.Damage({.BossDamage = 5});  // has no effect: the wizard is dead already
  Run(6);
  auto& dragon = *World::Find<EnemyController>();
  EXPECT_EQ(level.GetAliveEnemies(), std::vector{Ref<Enemy>(dragon)});
  const Wounds& wounds = *dragon.Get<Wounds>();
  EXPECT_EQ(wounds.Health(), 9);
  struct Case {
    const char* part;
    int health;
  };
  for (const Case& each : {Case{"tail1", 8}, Case{"crystal", 4}, Case{"crystal", 0}}) {
    dragon.Damage({.From = dragon.Object().Find("Figure")->Find(each.part)->Position()});
    EXPECT_EQ(wounds.Health(), each.health);
    Run(1.1);
  }
  EXPECT_TRUE(level.AreCurrentStageEnemiesDead());
}

}  // namespace quill

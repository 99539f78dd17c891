#include "engine/anim/figure.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/devices/water/geyser.h"
#include "game/play/enemies/bosses/airship_gun.h"
#include "game/play/enemies/bosses/boss_air_ship.h"
#include "game/play/enemies/bosses/boss_air_ship_dummy_cannoneer.h"
#include "game/play/enemies/bosses/boss_aqua_wizard.h"
#include "game/play/enemies/bosses/boss_balloons_wizard.h"
#include "game/play/enemies/bosses/boss_giant_copter.h"
#include "game/play/enemies/bosses/boss_leviathan.h"
#include "game/play/enemies/bosses/boss_shark.h"
#include "game/play/enemies/bosses/bubble_shield.h"
#include "game/play/enemies/bosses/skeleton_diver.h"
#include "game/play/enemies/fliers/flying_eye.h"
#include "game/play/enemies/wounds.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class BossesTest : public PlayerTest {
 protected:
  BossesTest() {
    Enter();
    Add<SoundManager>();
    Add<LevelProgression>().IsInitialized = true;
  }

  template <class Boss>
  Boss& Wake(const std::string& kind, double arrival, double height = -10) {
    auto& boss = *Assets::Instantiate(kind, {.position = Vec2{22, height}})->Get<Boss>();
    boss.enemyDied.Add(&boss, [this] { ++deaths; });
    Run(1);
    LevelEvents::attackedCastleEvent.Raise();
    Run(arrival);
    return boss;
  }

  int deaths = 0;
};

TEST_F(BossesTest, BubbleAbsorbsOneExplosionForTheAquaWizard) {
  auto& wizard = Wake<BossAquaWizard>("AquaWizard", 2.7);
  const auto blast = [&wizard] {
    wizard.GetInChildren<BubbleShield>()->Damage({});
    wizard.Damage({});
  };
  for (int wound = 0; wound < 2; ++wound) {
    SCOPED_TRACE(wound);
    for (int i = 0; i < 100 && !wizard.HasActiveShield(); ++i) Run(0.1);
    ASSERT_TRUE(wizard.HasActiveShield());
    blast();
    EXPECT_FALSE(wizard.isDead);
    Run(0.3);
    blast();
    EXPECT_EQ(wizard.isDead, wound == 1);
  }
  EXPECT_EQ(deaths, 0);
  Run(4);  // until the boss's death animation has ended
  EXPECT_EQ(deaths, 1);
  EXPECT_FALSE(wizard.GetInChildren<BubbleShield>()->IsActive());
}

TEST_F(BossesTest, HitOnTheLeviathansCrystalCountsTwice) {
  auto& serpent = Wake<BossLeviathan>("Leviathan", 4);
  const SceneObject& crystal = *serpent.GetInChildren<Figure>()->Part("crystal");
  const struct {
    KillerType type;
    double away;  // distance between the hit's center and the crystal's
    int health;
  } hits[] = {{KillerType::Regular, 3, 4}, {KillerType::Regular, 0, 2}, {KillerType::CannonBall, 2.1, 0}};
  for (const auto& each : hits) {
    serpent.Damage({.Type = each.type, .From = crystal.Position() - Vec2{each.away, 0}});
    EXPECT_EQ(serpent.Get<Wounds>()->Health(), each.health);
    Run(1.1);
  }
}

TEST_F(BossesTest, DistantBossArrivesEvenIfTheFirstShotMisses) {
  const SceneObject& copter = *Assets::Instantiate("GiantHelicopter"_template, {.position = Vec2{22, 4}});
  const auto isHere = [&copter] {
    return std::ranges::any_of(copter.GetAllInChildren<Collider>(),
                               [](const Collider* each) { return !each->IsTrigger() && each->Enabled(); });
  };
  Run(10);
  EXPECT_FALSE(isHere());
  LevelEvents::shotFired.Raise(nullptr, nullptr);
  Run(10);
  EXPECT_TRUE(isHere());
}

// The border of the level removes solid corpses that sink into it. That could happen before the death counts.
TEST_F(BossesTest, BossKilledWhileArrivingIsNotSolid) {
  auto& serpent = Wake<BossLeviathan>("Leviathan", 1);
  serpent.Damage({.BossDamage = serpent.Get<Wounds>()->Health()});
  Run(1);
  for (const Collider* each : serpent.Object().GetAllInChildren<Collider>())
    EXPECT_TRUE(each->IsTrigger() || !each->Enabled());
}

TEST_F(BossesTest, BossTakesAtMostOneHitPerSecondAndIgnoresFlames) {
  auto& serpent = Wake<BossLeviathan>("Leviathan", 4);
  const Wounds& wounds = *serpent.Get<Wounds>();
  const DamageArgs hit{.From = serpent.Object().Position()};
  serpent.OnChildParticleHit(serpent.Object());
  EXPECT_EQ(wounds.Health(), 4);
  for (int i = 0; i < 2; ++i) {
    serpent.Damage(hit);
    EXPECT_EQ(wounds.Health(), 3);
  }
}

TEST_F(BossesTest, BalloonsWizardJumpsToAnotherCloudAfterEachHit) {
  auto& wizard = Wake<BossBalloonsWizard>("BubbleWizard", 2, 3);
  const SceneObject& figure = wizard.GetInChildren<Figure>()->Object();
  for (int wound = 0; wound < 3; ++wound) {
    const Vec2 before = figure.Position();
    wizard.Damage({});
    Run(3);
    EXPECT_GT(Distance(figure.Position(), before), 8);
  }
  wizard.Damage({});
  EXPECT_TRUE(wizard.isDead);
  Run(3);
  EXPECT_EQ(deaths, 1);
}

TEST_F(BossesTest, FlamesPenetrateArmorThatStopsShots) {
  struct Case {
    const char *kind, *armour;
  };
  for (const Case& each :
       {Case{"DemonEyeBoss", "Figure/Ring/Part 1"}, {"BubbleWizard", "clouds/2/Picture"}}) {
    SCOPED_TRACE(each.kind);
    SceneObject& boss = *Assets::Instantiate(std::string(each.kind), {.position = Vec2{18, 4}});
    Run(1);
    const Wounds& wounds = *boss.Get<Wounds>();
    const int health = wounds.Health();
    SceneObject& armour = *boss.Find(each.armour);
    EXPECT_EQ(Strike(armour, {}), HitResult::Stopped);
    EXPECT_EQ(wounds.Health(), health);
    armour.Dispatch(Hook::ParticleHit, [&](Component& part) { part.OnParticleHit(boss); });
    EXPECT_EQ(wounds.Health(), health - 1);
    boss.DestroyNow();
  }
}

TEST_F(BossesTest, LightningBlackensNeitherCloudsNorRiders) {
  struct Case {
    const char *kind, *bystander;
  };
  for (const Case& each : {Case{"BubbleWizard", "clouds/2"}, {"Balloon", "respawnPlatform/archer"}}) {
    SCOPED_TRACE(each.kind);
    auto& boss = Wake<EnemyController>(each.kind, 3);
    boss.Damage({.Bones = SkeletonType::Regular});
    Run(0.1);
    const auto* struck = boss.GetInChildren<Figure>()->GetInChildren<SpriteRenderer>();
    const auto* spared = boss.Object().Find(each.bystander)->GetInChildren<SpriteRenderer>();
    EXPECT_EQ(struck->color.r, 0);
    EXPECT_EQ(spared->color.r, 1);
  }
}

TEST_F(BossesTest, SharkStampsAfterArrivingAndItsGeysersStopAgain) {
  SceneObject& stage = SceneObject::Create("Stage");
  auto& shark = *Assets::Instantiate("Shark"_template, {.position = Vec2{22, -10}, .parent = &stage});
  const Collider& column = *stage.GetInChildren<Geyser>()->Get<Collider>();
  const auto waitFor = [&](bool water) {
    for (int i = 0; i < 300 && column.Enabled() != water; ++i) Run(0.1);
    return column.Enabled() == water;
  };
  Run(1);
  LevelEvents::attackedCastleEvent.Raise();
  for (int wound = 0; wound < 3; ++wound) {
    shark.Get<BossShark>()->Damage({});
    Run(1.2);
    EXPECT_FALSE(column.Enabled());
  }
  const double before = shark.Position().x;
  EXPECT_LT(before, 22);
  ASSERT_TRUE(waitFor(true));
  EXPECT_LT(shark.Position().x, before);
  EXPECT_FALSE(shark.GetInChildren<Animator>()->IsInState("Shark_Attack"))
      << "the shark must not spit while its geysers erupt";
  EXPECT_TRUE(waitFor(false));
  shark.Get<BossShark>()->Damage({});
  EXPECT_TRUE(shark.GetInChildren<Figure>()->IsRagdoll());
}

TEST_F(BossesTest, GiantHelicopterIsOnlyHurtAtItsPropellersAndItsDronesDieWithIt) {
  auto& copter = Wake<BossGiantCopter>("GiantHelicopter", 30, 4);
  const Wounds& wounds = *copter.Get<Wounds>();
  const Figure& figure = *copter.GetInChildren<Figure>();
  const std::vector<FlyingEye*> drones = copter.Object().GetAllInChildren<FlyingEye>();
  EXPECT_EQ(drones.size(), 2);

  copter.Damage({.From = figure.Part("bowl")->Position()});
  EXPECT_EQ(wounds.Health(), 4);
  for (const char* propeller : {"prop4", "prop1", "prop3", "prop2"}) {
    SCOPED_TRACE(propeller);
    EXPECT_FALSE(copter.isDead);
    const SceneObject& whole = *figure.Part(propeller);
    copter.Damage({.From = whole.Position()});
    EXPECT_FALSE(whole.IsSelfOrDescendantOf(copter.Object()));
    Run(1.1);
  }
  EXPECT_TRUE(copter.isDead);
  for (const FlyingEye* each : drones) EXPECT_TRUE(each->isDead);
}

TEST_F(BossesTest, AirshipLosesItsGunsOneByOneAndSinksWhenItsBalloonIsDestroyed) {
  auto& ship = Wake<BossAirShip>("AirShip", 14, 5);
  const Wounds& wounds = *ship.Get<Wounds>();
  const Figure& figure = *ship.GetInChildren<Figure>();
  const double height = figure.Object().Position().y;
  ship.Damage({.From = figure.Part("hull")->Position()});
  EXPECT_EQ(wounds.Health(), 5);

  auto* gunner = ship.GetInChildren<BossAirShipDummyCannoneer>();
  ASSERT_TRUE(gunner);
  Run(20);
  EXPECT_FALSE(gunner->isDead);
  gunner->OnChildParticleHit(gunner->Object());  // flames
  Run(1);
  EXPECT_TRUE(gunner->isDead);
  Run(20);
  EXPECT_TRUE(ship.GetInChildren<BossAirShipDummyCannoneer>()->IsAtGun());

  for (int hit = 0; hit < 3; ++hit) {
    ASSERT_TRUE(ship.GetInChildren<AirshipGun>());
    ship.GetInChildren<AirshipGun>()->Damage({});
    Run(1.1);
  }
  EXPECT_FALSE(ship.GetInChildren<AirshipGun>());

  for (int hit = 0; hit < 5; ++hit) {
    EXPECT_FALSE(ship.isDead);
    ship.Damage({.From = figure.Part("balloon")->Position()});
    Run(2.1);
  }
  EXPECT_TRUE(ship.isDead);
  EXPECT_LT(figure.Object().Position().y, height - 1);
}

TEST_F(BossesTest, BossesHitAnIdlePostman) {
  for (const auto& [kind, height] : {std::pair{"AquaWizard", -10.0},
                                     {"FlyingFish", 3.0},
                                     {"Leviathan", -10.0},
                                     {"BubbleWizard", 3.0},
                                     {"Shark", -10.0},
                                     {"SkeletonPirate", -10.0},
                                     {"SkeletonDiver", -10.0},
                                     {"SmallHelicopter", 4.0},
                                     {"GiantHelicopter", 4.0},
                                     {"AirShip", 5.0}}) {
    SCOPED_TRACE(kind);
    Player().healthPoints = 1000;
    auto& boss = Wake<BossBase>(kind, 60, height);
    EXPECT_LT(Player().healthPoints, 1000);
    boss.Object().DestroyNow();
  }
}

TEST_F(BossesTest, PirateShipArrivesWithItsCrewAndSinksWhenItsCaptainDies) {
  const SceneObject& ship = *Assets::Instantiate("PirateShip"_template, {.position = Vec2{14, -12}});
  const SceneObject& figure = *ship.Find("Figure");
  auto& captain = *ship.GetInChildren<SkeletonDiver>(true);
  Run(1);
  EXPECT_FALSE(figure.ActiveSelf());
  LevelEvents::attackedCastleEvent.Raise();  // any attack starts the fight, even one with a skill
  Run(7);
  const auto crew = ship.GetAllInChildren<EnemyController>();
  ASSERT_EQ(crew.size(), 3u);
  for (EnemyController* each : crew) {
    EXPECT_FALSE(captain.Object().ActiveSelf());
    each->OnChildParticleHit(each->Object());  // flames
    Run(0.1);
  }
  Run(2);
  const double afloat = captain.Object().Position().y;
  EXPECT_TRUE(captain.Object().ActiveSelf());
  EXPECT_NEAR(afloat, -5, 1);
  captain.Damage({.BossDamage = 2});
  Run(7);
  EXPECT_LT(ship.Find("Figure/deck")->Position().y, afloat - 10);
}

}  // namespace quill

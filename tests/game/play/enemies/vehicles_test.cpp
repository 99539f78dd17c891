#include <cmath>
#include <set>

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/enemies/roles.h"
#include "game/play/enemies/soldier.h"
#include "game/play/enemies/wounds.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/level/lightning_rod.h"
#include "game/play/shots/projectile.h"
#include "game/play/weapons/laser_gun.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class VehiclesTest : public PlayerTest {
 protected:
  VehiclesTest() {
    Enter();
    Add<LevelProgression>().IsInitialized = true;
  }

  void Place(const std::string& machine, double away = 60) {
    object = Assets::Instantiate(machine, {.position = holder->Object().Position() + Vec2{away, 0}});
    Run(1);
  }

  SceneObject& Part(const char* name) const { return *object->Find("Figure/" + std::string(name)); }
  int Health() const { return object->Get<Wounds>()->Health(); }

  // Strikes the machine, more than a second after the last hit, and returns its health.
  int HealthAfter(const DamageArgs& hit) const {
    Run(1.1);
    Strike(*object, hit);
    return Health();
  }

  void FallAndReturn() const {
    PlayerDynamicHolder::Player()->ReceiveDamage(100000, {}, nullptr);
    Run(1);
    holder->RespawnPlayer(false);
    Run(0.5);
  }

  Ref<SceneObject> object;
};

TEST_F(VehiclesTest, HaveOneWeakSpot) {
  const struct {
    const char *machine, *spot, *fliesOff;
  } cases[] = {{"SiegeTower", "Machine/cooker", "Machine/hammer"}, {"ArmoredCar", "Engine", "Fork"}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.machine);
    Place(each.machine);
    const Vec2 spot = Part(each.spot).Get<Collider>()->Bounds().Center();
    EXPECT_EQ(HealthAfter({.From = spot + Vec2{0, 8}}), 3);
    EXPECT_EQ(HealthAfter({.From = spot}), 2);
    EXPECT_EQ(HealthAfter({.Type = KillerType::Nuke, .From = spot + Vec2{0, 8}}), 1);
    EXPECT_EQ(HealthAfter({.From = spot}), 0);
    Run(3);
    EXPECT_FALSE(object->Find("Figure/" + std::string(each.fliesOff)));
    for (const ParticleSystem* effect : object->GetAllInChildren<ParticleSystem>())
      EXPECT_FALSE(effect->IsPlaying()) << "it would hang in the air";
    object->Destroy();
  }
}

TEST_F(VehiclesTest, BallsHurtTheWeakSpot) {
  const struct {
    const char *shot, *machine, *spot;
    Vec2 direction;
    int harm;
  } cases[] = {{"StoneCannonBall", "ArmoredCar", "Engine", {0, -1}, 1},
               {"StoneCannonBall", "GiantSkeleton", "crystal/Core", {1, 0}, 1},
               {"BountyBullet", "GiantSkeleton", "crystal/Core", {1, 0}, 1},
               {"DoomProjectile", "GiantSkeleton", "crystal/Core", {1, 0}, 2},
               {"Meteorite", "HauntedTree", "trunk", {0.7, -0.7}, 2}};
  for (const auto& [shot, machine, spot, direction, harm] : cases) {
    Place(machine, 30);
    LevelEvents::attackedCastleEvent.Raise();
    Run(3.5);
    // The distances differ so that physics steps end at different points before the weak spot.
    for (const double distance : {6.0, 6.2, 6.4, 6.6}) {
      SCOPED_TRACE(fmt::format("{} {} {}", shot, machine, distance));
      const int before = Health();
      const Vec2 from = Part(spot).Get<Collider>()->Bounds().Center() - direction * distance;
      const Ref<SceneObject> ball = Assets::Instantiate(std::string(shot), {.position = from});
      ball->SetActive(true);
      ball->Get<Projectile>()->Shoot(direction, 40);
      Run(0.3);
      EXPECT_EQ(Health(), before - harm);
      if (ball) ball->Destroy();
      object->Get<Wounds>()->SetHealth(before);
      Run(1.2);
    }
    object->Destroy();
  }
}

TEST_F(VehiclesTest, LaserBeamHurtsTheWeakSpotBehindOtherParts) {
  Weapon* weapon = PlayerProgress::Instance()->weaponsManager.Find(&Weapon::weaponType, "BigLaserGun");
  auto& gun = *Assets::Instantiate(weapon->weaponType)->Get<LaserGun>();
  gun.Setup(*weapon);
  const std::pair<const char*, const char*> cases[] = {
      {"SiegeTower", "Machine/cooker"}, {"ArmoredCar", "Engine"}, {"GiantSkeleton", "crystal/Core"}};
  for (const auto& [machine, spot] : cases) {
    SCOPED_TRACE(machine);
    Place(machine, 30);
    LevelEvents::attackedCastleEvent.Raise();
    Run(3.5);
    const int before = Health();
    gun.Object().SetPosition(Part(spot).Get<Collider>()->Bounds().Center() - Vec2{15, 0});
    gun.ShootProjectile({1, 0}, 0, 0);
    Run(0.3);
    EXPECT_EQ(Health(), before - 1);
    object->Destroy();
  }
}

TEST_F(VehiclesTest, LightningRodProtectsTheSiegeTowerWhileItsRoofHolds) {
  Place("SiegeTower");
  const DamageArgs lightning{.Bones = SkeletonType::Regular};
  EXPECT_EQ(HealthAfter(lightning), 3);
  EXPECT_TRUE(object->GetInChildren<LightningRod>());
  Part("Parts/Roof").Destroy();
  EXPECT_EQ(HealthAfter(lightning), 2);
  EXPECT_FALSE(object->GetInChildren<LightningRod>());
}

TEST_F(VehiclesTest, EachLostHeartIsVisibleOnTheMachine) {
  const struct {
    const char *machine, *first, *second;
  } cases[] = {{"SiegeTower", "Parts/Dresser", "Parts/Roof"}, {"ArmoredCar", "Engine/pot", "Body"}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.machine);
    Place(each.machine);
    const auto isDamaged = [this](const char* part) {
      return Part(part).Get<SpriteRenderer>()->sprite->name.ends_with("-damaged");
    };
    EXPECT_FALSE(isDamaged(each.first));
    EXPECT_EQ(HealthAfter({.Type = KillerType::Nuke}), 2);
    EXPECT_TRUE(isDamaged(each.first));
    EXPECT_FALSE(isDamaged(each.second));
    EXPECT_EQ(HealthAfter({.Type = KillerType::Nuke}), 1);
    EXPECT_TRUE(isDamaged(each.second));
    object->Destroy();
  }
}

TEST_F(VehiclesTest, TheHitThatWakesABossBreaksOneHeart) {
  LevelProgression::Instance()->_stages.emplace_back().isBossStage = true;
  Place("ArmoredCar");
  int shown = 0;
  LevelEvents::bossWoke.Add(object->Get<Wounds>(), [&shown](int health) { shown = health; });
  LevelEvents::bossHurt.Add(object->Get<Wounds>(), [&shown](int lost) { shown -= lost; });
  EXPECT_EQ(HealthAfter({.Type = KillerType::Nuke}), 2);
  EXPECT_EQ(shown, 2);
}

TEST_F(VehiclesTest, UnsupportedPartsFallOffTheSiegeTower) {
  Place("SiegeTower");
  const std::vector<Ref<SceneObject>> carried{Part("Parts/Roof"), Part("Parts/Platform"),
                                              Part("Parts/Spices")};
  const Ref<SceneObject> below = Part("Parts/Dresser");
  Part("Parts/Cover").Destroy();
  Run(0.5);
  for (const auto& each : carried) EXPECT_TRUE(each->Parent()) << each->name;
  Part("Parts/Drawers").Destroy();
  Run(0.1);
  for (const auto& each : carried) EXPECT_FALSE(each->Parent()) << each->name;
  EXPECT_TRUE(below->Parent());
}

TEST_F(VehiclesTest, SiegeTowersHammerKillsThePostman) {
  Place("SiegeTower", 18);
  for (const char* crew : {"cannoneer", "archerTop", "archerBottom"}) object->Find(crew)->Destroy();
  LevelEvents::attackedCastleEvent.Raise();
  Run(3);
  EXPECT_GT(Player().healthPoints, 0);
  Run(10);
  EXPECT_EQ(Player().healthPoints, 0);
}

TEST_F(VehiclesTest, EnergyShieldStopsTheSiegeTowersHammer) {
  Place("SiegeTower", 18);
  for (const char* crew : {"cannoneer", "archerTop", "archerBottom"}) object->Find(crew)->Destroy();
  LevelEvents::attackedCastleEvent.Raise();
  Run(1);
  Assets::Instantiate("EnergyShield"_template, {.position = holder->Object().Position() + Vec2{0, 2}});
  Run(9);
  EXPECT_GT(Player().healthPoints, 0);
}

TEST_F(VehiclesTest, HitLowersTheSiegeTowersHammerEvenAfterItClearedAnObstacle) {
  Place("SiegeTower");
  object->Get<IGroundEnemy>()->DestroyObstacle();
  Run(3);
  const SceneObject& head = Part("Machine/hammer/Head");
  const double raised = head.Position().y;
  EXPECT_EQ(HealthAfter({.From = Part("Machine/cooker").Get<Collider>()->Bounds().Center()}), 2);
  Run(2);
  EXPECT_LT(head.Position().y, raised - 5);
}

TEST_F(VehiclesTest, SiegeTowerStandsStillUntilThePostmanIsRevived) {
  Place("SiegeTower");
  LevelEvents::attackedCastleEvent.Raise();
  Run(3);
  PlayerDynamicHolder::Player()->ReceiveDamage(100000, {}, nullptr);
  Run(0.1);
  const double stop = object->Position().x;
  EXPECT_EQ(HealthAfter({.From = Part("Machine/cooker").Get<Collider>()->Bounds().Center()}), 2);
  Run(1.5);
  EXPECT_EQ(object->Position().x, stop);
  holder->RespawnPlayer(false);
  Run(3);
  EXPECT_LT(object->Position().x, stop - 1);
}

TEST_F(VehiclesTest, MalletOfADestroyedSiegeTowerDoesNotWhirlAway) {
  Place("SiegeTower");
  const SceneObject& mallet = Part("Machine/hammer");
  object->Get<EnemyController>()->Die({});
  Run(2.1);
  ASSERT_EQ(mallet.Get<Body>()->Kind(), BodyType::Dynamic);
  EXPECT_LT(std::abs(mallet.Get<Body>()->AngularVelocity()), 200);
}

TEST_F(VehiclesTest, HitTurnsTheArmoredCarAround) {
  Place("ArmoredCar");
  const double start = object->Position().x;
  LevelEvents::attackedCastleEvent.Raise();
  Run(1.7);
  EXPECT_EQ(HealthAfter({.Type = KillerType::Nuke}), 2);
  const double hit = object->Position().x;
  EXPECT_LT(hit, start);
  Run(1.9);
  EXPECT_EQ(object->Position().x, hit);
  Run(1);
  EXPECT_GT(object->Position().x, hit);
}

TEST_F(VehiclesTest, TheArmoredCarRaisesItsGunBeforeItFires) {
  Place("ArmoredCar");
  LevelEvents::attackedCastleEvent.Raise();
  const SceneObject& muzzle = Part("Turret/Gun/Cannon/Muzzle");
  double highest = 0;  // angle of the gun above the horizontal, in degrees
  for (int i = 0; i < 100; ++i) {
    Run(0.1);
    highest = std::max(highest, std::abs(muzzle.Forward().Angle()));
  }
  EXPECT_GE(highest, 9.9);
  EXPECT_LE(highest, 31.6);
}

class TankTest : public VehiclesTest {
 protected:
  TankTest() {
    Place("CannonTankBoss");
    LevelEvents::attackedCastleEvent.Raise();
    Run(6);  // the tank approaches and raises its cannon
    low = object->Position() + Vec2{0, 4};
    high = object->Position() + Vec2{0, 14};
  }

  Vec2 low, high;
};

TEST_F(TankTest, ExcessDamageToTheTurretHitsTheDoor) {
  EXPECT_EQ(HealthAfter({.From = low}), 6);
  EXPECT_EQ(HealthAfter({.BossDamage = 2, .From = high}), 4);
  EXPECT_TRUE(object->Find("Figure/Tower/Cannon"));
  EXPECT_EQ(HealthAfter({.BossDamage = 9, .From = high}), 1);
  EXPECT_FALSE(object->Find("Figure/Tower/Cannon"));
  EXPECT_FALSE(Part("Door").ActiveSelf());
}

TEST_F(TankTest, HitsBelowTheTurretBreakTheTurretOnceTheDoorIsGone) {
  EXPECT_EQ(HealthAfter({.BossDamage = 4, .From = low}), 3);
  EXPECT_FALSE(Part("Door").ActiveSelf());
  EXPECT_EQ(HealthAfter({.BossDamage = 2, .From = low}), 1);
  EXPECT_FALSE(object->Find("Figure/Tower/Cannon"));
}

TEST_F(TankTest, FlameTakesOneHealthPointFromTheTurret) {
  Assets::Instantiate("FireRadius"_template, {.position = low})->SetActive(true);
  Run(3);
  EXPECT_EQ(Health(), 6);
  EXPECT_EQ(HealthAfter({.BossDamage = 2, .From = high}), 4);
  EXPECT_FALSE(object->Find("Figure/Tower/Cannon"));
}

TEST_F(TankTest, DoorProtectsTheOperatorAndTheTankDiesWithHim) {
  const Ref<SceneObject> crew = Part("Operator");
  Strike(*crew, {.From = low});
  EXPECT_FALSE(crew->Get<EnemyController>()->isDead);
  EXPECT_EQ(Health(), 6);
  EXPECT_EQ(HealthAfter({.BossDamage = 2, .From = low}), 4);
  Run(0.2);
  Strike(*crew, {.From = low});
  EXPECT_TRUE(crew->Get<EnemyController>()->isDead);
  EXPECT_TRUE(object->Get<EnemyController>()->isDead);
}

TEST_F(TankTest, SparksOnlyAppearOnRemainingParts) {
  EXPECT_EQ(HealthAfter({.BossDamage = 3, .From = high}), 4);
  Run(1);
  object->Get<EnemyController>()->Die({});
  std::set<std::string_view> sparks;
  for (int i = 0; i < 20; ++i) {
    Run(0.1);
    for (const char* each : {"0", "1", "2"})
      if (Part("Sparks").Find(each)->GetInChildren<ParticleSystem>()->IsAlive()) sparks.insert(each);
  }
  EXPECT_EQ(sparks, (std::set<std::string_view>{"0", "2"}));
}

TEST_F(TankTest, TankWithoutItsDoorLeavesAndReturnsRepaired) {
  object->Get<EnemyController>()->playerDamageMain = 15;  // the value set in the tank's level
  camera->Object().SetPosition(object->Position());
  EXPECT_EQ(HealthAfter({.BossDamage = 3, .From = low}), 4);
  for (int i = 0; i < 200 && object; ++i) Run(0.1);
  const auto machines = World::FindAll<Wounds>();
  ASSERT_EQ(machines.size(), 1u);
  EXPECT_EQ(machines[0]->Health(), 7);
  EXPECT_EQ(machines[0]->Get<EnemyController>()->playerDamageMain, 15);
  const double far = machines[0]->Object().Position().x;
  EXPECT_GT(far, camera->View().max.x) << "the player sees how the tanks are exchanged";
  Run(2);
  EXPECT_LT(machines[0]->Object().Position().x, far - 5);
}

TEST_F(VehiclesTest, TankRaisesItsCannonForTheRevivedPostman) {
  Place("CannonTankBoss");
  LevelEvents::attackedCastleEvent.Raise();
  const auto heightOf = [this](const char* part) { return Part(part).LocalPosition().y; };
  for (int i = 0; i < 100 && heightOf("Tower/Mount") < 4.8; ++i) Run(0.1);
  ASSERT_LT(heightOf("Tower/Cannon"), 5);
  FallAndReturn();
  Run(3);
  EXPECT_GT(heightOf("Tower/Cannon"), 5);
}

TEST_F(TankTest, OperatorFleesWhenThePostmanIsRevivedTwice) {
  FallAndReturn();
  EXPECT_EQ(Part("Operator").GetInChildren<Animator>()->PoseName(), "scared");
  Run(10);
  ASSERT_TRUE(object);
  FallAndReturn();
  Run(10);
  EXPECT_FALSE(object);
}

}  // namespace quill

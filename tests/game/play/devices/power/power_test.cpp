#include "engine/frame.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/line_renderer.h"
#include "game/base/tags.h"
#include "game/play/devices/power/cable.h"
#include "game/play/devices/power/fan_controller.h"
#include "game/play/devices/power/power_generator.h"
#include "game/play/devices/power/simple_fan_mechanism.h"
#include "game/play/devices/power/turret_controller.h"
#include "game/play/hits/explosion.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/shots/enemy/bullet_controller.h"
#include "game/play/shots/projectile.h"
#include "game/play/shots/rockets/annihilation_gun_projectile.h"
#include "game/play/structures/rope.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

// Uses the level "PowerYard": a generator feeds the first fan, a cable leads from there to the second fan,
// and another one from the second fan to the turret.
class PowerTest : public PlayerTest {
 protected:
  PowerTest() {
    Enter();
    Assets::Instantiate("Level_PowerYard"_template);
    LevelProgression::Instance()->IsInitialized = true;
    LevelProgression::Instance()->levelInitialized.Raise();
    Run(0.1);
  }

  static SceneObject& Thing(const char* name) { return *World::FindObject(name); }
  static void Hit(SceneObject& thing) {
    thing.Get<IDamageable>()->Damage(
        {.BalkDamage = DamageArgs::damageThatBreaksAll, .Point = thing.Position()});
  }
  static std::string Running() {
    std::string running;
    for (const char* each : {"First fan", "Second fan", "Turret", "Lava fan"})
      if (const SceneObject* device = World::FindObject(each);
          device && device->Get<PoweredDevice>()->HasPower())
        running += each[0];
    return running;
  }
};

TEST_F(PowerTest, DevicesBehindABrokenCableStop) {
  struct Case {
    const char* broken;
    const char* running;
  };
  EXPECT_EQ(Running(), "FSTL");
  for (const Case& each :
       {Case{"Turret/Cable", "FSL"}, Case{"Second fan/Cable", "FL"}, Case{"Generator", "L"}}) {
    Hit(*LevelProgression::Instance()->_stages[0].stageParent->Find(each.broken));
    EXPECT_EQ(Running(), each.running) << each.broken;
  }
}

TEST_F(PowerTest, CableHangsDownWhenTheSupportOfItsEndIsGone) {
  const auto ropesAt = [](Vec2 place) {
    return std::ranges::count_if(World::FindAll<LineRenderer>(), [&](const LineRenderer* each) {
      return each->Enabled() &&
             std::ranges::any_of(each->points, [&](Vec2 p) { return Distance(p, place) < 0.3; });
    });
  };
  const std::vector<Vec2> first = Thing("First fan").Find("Cable")->Get<LineRenderer>()->points;
  const std::vector<Vec2> last = Thing("Turret").Find("Cable")->Get<LineRenderer>()->points;
  ASSERT_EQ(ropesAt(first.front()), 1);
  ASSERT_EQ(ropesAt(last.back()), 1);
  Thing("Turret").SetPosition(Thing("Turret").Position() + Vec2{8, 0});
  Hit(Thing("Generator"));
  Run(0.5);
  EXPECT_EQ(Running(), "L");
  EXPECT_EQ(ropesAt(first.front()), 0);
  EXPECT_EQ(ropesAt(last.back()), 0);
}

TEST_F(PowerTest, DevicesBreakWithinTheDamageRadius) {
  SceneObject& stage = *LevelProgression::Instance()->_stages[0].stageParent;
  const struct {
    const char* kind;
    Vec2 edge;  // relative to the device's origin
    std::function<bool(const SceneObject&)> runs;
  } devices[] = {
      {"Cable", {0, 0}, [](const SceneObject& each) { return each.Get<Collider>()->Enabled(); }},
      {"PowerFan1",
       {2.78, -0.5},
       [](const SceneObject& each) { return each.Get<FanController>()->HasPower(); }},
      {"Geyser", {2, 0.1}, [](const SceneObject& each) { return each.Get<Collider>()->Enabled(); }},
  };
  // A rocket's explosion reaches 3.8 units.
  for (const auto& [kind, edge, runs] : devices)
    for (const auto& [away, spares] : {std::pair{3.6, false}, {4.0, true}}) {
      SceneObject* made = Assets::Instantiate(std::string(kind), {.position = Vec2{0, 60}, .parent = &stage});
      Run(1);
      Explosion().Burst(made->Position() + edge + Vec2{away, 0});
      Run(0.3);
      EXPECT_EQ(runs(*made), spares) << kind << " " << away;
      made->DestroyNow();
    }
}

TEST_F(PowerTest, CablesAreCutWhereTheyAreHit) {
  const std::function<void()> hits[] = {
      [] {
        Explosion().Burst({1, 50});
      },
      [] {
        SceneObject& ball = *Assets::Instantiate("StoneCannonBall"_template, {.position = Vec2{-3, 50}});
        ball.SetActive(true);
        ball.Get<Projectile>()->Shoot({1, 0}, 40);
      },
  };
  for (const auto& hit : hits) {
    SceneObject& cable = *Assets::Instantiate("Cable"_template, {.position = Vec2{0, 60}, .active = false});
    cable.Get<EdgeCollider>()->SetPoints({{0, 0}, {0, -20}});
    cable.SetActive(true);
    Run(0.1);
    hit();
    Run(0.2);
    EXPECT_EQ(cable.GetAllInChildren<Rope>().size(), 2u);  // one piece hangs from each end
    cable.DestroyNow();
  }
}

TEST_F(PowerTest, LaserBeamTakesStarsAndCutsCables) {
  constexpr int plasmaStrike = 30;
  Player().loadout->SetWeapons({PlayerProgress::Instance()->weaponsManager.ItemById(plasmaStrike)});
  Run(0.1);
  const Vec2 muzzle = Player().loadout->HeldWeapon()->GetShootingPoint()->Position();
  SceneObject* stage = LevelProgression::Instance()->_stages[0].stageParent.Get();
  Assets::Instantiate("LevelStar"_template, {.position = muzzle + Vec2{6, 0}, .parent = stage});
  int stars = 0;
  LevelEvents::collected.Add(stage, [&](Vec2) { ++stars; });
  const SceneObject* cable =
      Assets::Instantiate("Cable"_template, {.position = muzzle + Vec2{9, 2}, .parent = stage});
  Run(0.1);
  Shoot({12, 0});
  Run(0.5);
  EXPECT_EQ(stars, 1);
  EXPECT_FALSE(cable->Get<Collider>()->Enabled());
}

TEST_F(PowerTest, LoopOfCablesLosesPowerWithItsGenerator) {
  SceneObject* back = Assets::Instantiate("Cable"_template, {.position = Vec2{}, .parent = &Thing("Turret")});
  back->SetPosition({});
  back->Get<EdgeCollider>()->SetPoints({{18.7, -9.5}, {0, -9.7}, {-6.9, -9.35}});
  Run(0.1);
  Hit(Thing("Generator"));
  EXPECT_EQ(Running(), "L");
}

TEST_F(PowerTest, TurretDoesNotShootAtADeadPostman) {
  SceneObject* stage = LevelProgression::Instance()->_stages[0].stageParent.Get();
  Assets::Instantiate("PowerTurret"_template, {.position = Vec2{0, -8.5}, .parent = stage});
  Player().ReceiveDamage(1000, {});
  for (int step = 0; step < 1000; ++step) {
    RunFrame(frame);
    ASSERT_FALSE(World::Find<BulletController>()) << step;
  }
}

TEST_F(PowerTest, TurretDoesNotShootAtAPostmanBehindAHill) {
  SceneObject& hill = SceneObject::Create("Hill");
  hill.SetLayer(Layer::Ground);
  hill.tag = Tags::Ground;
  hill.SetPosition(Player().Object().Position() + Vec2{6, 0});
  hill.Add<BoxCollider>().SetSize({2, 60});
  Run(1);
  LevelEvents::attackedCastleEvent.Raise();
  for (int step = 0; step < 600; ++step) {
    RunFrame(frame);
    ASSERT_FALSE(World::Find<BulletController>()) << step;
  }
  hill.DestroyNow();
  Run(12);
  EXPECT_LT(Player().healthPoints, Player().startingHp);
}

TEST_F(PowerTest, TurretShootsOverABarrelInFrontOfThePostman) {
  const Vec2 feet = Player().Object().Position();
  SceneObject* stage = LevelProgression::Instance()->_stages[0].stageParent.Get();
  Assets::Instantiate("ExplosiveBarrel"_template, {.position = feet + Vec2{8, 0}, .parent = stage});
  LevelEvents::attackedCastleEvent.Raise();
  Run(15);
  EXPECT_LT(Player().healthPoints, Player().startingHp);
}

TEST_F(PowerTest, RecoilDoesNotDisplaceTheTurretsGun) {
  const SceneObject& gun = *Thing("Turret").Find("body/gun");
  const Vec2 place = gun.LocalPosition();
  Player().healthPoints = 9000;
  for (int frames = 0; frames < 60 * 30; ++frames) RunFrame(1.0 / 30);
  EXPECT_LT(Player().healthPoints, 9000);
  Hit(Thing("Generator"));
  Run(0.5);
  EXPECT_LT(Distance(gun.LocalPosition(), place), 0.001);
}

TEST_F(PowerTest, GeneratorBreaksWhenPushedOutOfPlace) {
  SceneObject& generator = Thing("Generator");
  int broken = 0;
  generator.Get<PowerGenerator>()->generatorBroken.Add(&generator, [&] { ++broken; });
  generator.SetPosition(generator.Position() + Vec2{0.9, 0});
  Run(0.04);
  EXPECT_EQ(broken, 0);
  generator.SetPosition(generator.Position() + Vec2{0.2, 0});
  Run(0.04);
  EXPECT_EQ(broken, 1);
}

TEST_F(PowerTest, SleepingBodyFallsWhenItsFanStops) {
  const SceneObject* stone =
      Assets::Instantiate("StoneSlab"_template, {.position = Thing("First fan").Position() + Vec2{0, 5}});
  const double height = stone->Position().y;
  Run(0.5);
  EXPECT_EQ(stone->Position().y, height);
  Hit(Thing("Generator"));
  Run(0.5);
  EXPECT_LT(stone->Position().y, height - 2);
}

TEST_F(PowerTest, WindAreaDeflectsOnlyThePostmansShots) {
  const Template windy("sky", Json::parse(R"({ "at": [0, 60], "fields": {
        "SimpleFanMechanism": {}, "BoxCollider": { "trigger": true, "size": [10, 10] } } })"),
                       &Assets::Template);
  auto& wind = *Instantiate(windy).Get<SimpleFanMechanism>();
  const auto turns = [](double x, int layer) {
    SceneObject& shot =
        *Assets::Instantiate("RegularRocket"_template, {.position = Vec2{x, 60}, .active = true});
    shot.SetLayer(layer);
    shot.Get<Body>()->SetGravityScale(0);
    shot.Get<Projectile>()->Shoot({1, 0}, 1);
    Run(0.1);
    return shot.Get<Body>()->Velocity().y > 1;
  };
  EXPECT_TRUE(turns(0, Layer::playerProjectile));
  EXPECT_FALSE(turns(0, Layer::enemyProjectile));
  EXPECT_FALSE(turns(20, Layer::playerProjectile));
  auto& ink =
      *Assets::Instantiate("AnnihilationGunProjectile"_template, {.position = Vec2{0, 60}, .active = true})
           ->Get<AnnihilationGunProjectile>();
  ink.Shoot({1, 0}, 1);
  ink.Explode(nullptr);
  Run(0.5);
  EXPECT_EQ(ink.Object().Position(), (Vec2{0, 60}))
      << "the projectile must stay where it hit while it charges";
  wind.isOperational = false;
  EXPECT_FALSE(turns(0, Layer::playerProjectile));
}

}  // namespace quill

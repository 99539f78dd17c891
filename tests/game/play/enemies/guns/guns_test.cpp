#include "game/play/enemies/guns/enemy_gun.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "game/base/layer.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/hits/alert.h"
#include "game/play/level/level_progression.h"
#include "game/play/shots/enemy/enemy_cannon_ball_controller.h"
#include "game/play/shots/projectile.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class GunsTest : public PlayerTest {};

TEST_F(GunsTest, GunnersDieWithTheirGun) {
  Enter();
  Add<LevelProgression>().IsInitialized = true;
  double place = -10;
  for (const char* crew : {"Cannoneer", "PirateMortar", "ZombieCannoneer"}) {
    const auto& gunner =
        *Assets::Instantiate(std::string(crew), {.position = Vec2{place += 15, -10}})->Get<EnemyController>();
    Run(1);
    ASSERT_FALSE(gunner.isDead) << crew;
    World::Find<EnemyGun>()->Damage({});
    ASSERT_TRUE(gunner.isDead) << crew;
  }
}

TEST_F(GunsTest, GrenadeDoesNotBreakAGunBeforeItExplodes) {
  Enter();
  Add<LevelProgression>().IsInitialized = true;
  for (const double speed : {5, 25}) {
    SceneObject& crew = *Assets::Instantiate("Cannoneer"_template, {.position = Vec2{20, -10}});
    Run(1);
    const Ref<EnemyGun> gun = World::Find<EnemyGun>();
    const Rect place = gun->GetInChildren<Collider>()->Bounds();
    SceneObject& made = *Assets::Instantiate("BasicGrenade"_template,
                                             {.position = Vec2{place.min.x - 1.5, place.Center().y}});
    const Ref<Projectile> grenade = made.Get<Projectile>();
    made.SetActive(true);
    grenade->Shoot({1, 0}, speed);
    Run(0.8);
    EXPECT_TRUE(grenade && gun) << speed;
    crew.Destroy();
    Run(0.1);
  }
}

TEST_F(GunsTest, ZombiesGunPushesObjectsAwayWhenItBreaks) {
  Enter();
  Add<LevelProgression>().IsInitialized = true;
  Assets::Instantiate("ZombieCannoneer"_template, {.position = Vec2{20, -10}});
  Run(1);
  EnemyGun& gun = *World::Find<EnemyGun>();
  auto& hat = Add<Body>();
  hat.Object().SetLayer(Layer::holder);  // the pieces of the gun pass through it
  hat.Object().SetPosition(gun.Object().Position() + Vec2{0, 6});
  hat.Object().Add<CircleCollider>();
  gun.Break();
  Run(0.2);
  EXPECT_GT(hat.Velocity().y, 5);
}

// Right after a shot, the barrel recoils. That motion is relative to the gun, so it must end with the gun.
TEST_F(GunsTest, BarrelFliesOffFromItsPlaceWhenTheGunBreaks) {
  Enter();
  Add<LevelProgression>().IsInitialized = true;
  Assets::Instantiate("ZombieCannoneer"_template, {.position = Vec2{20, -10}});
  Run(1);
  AlertEnemies();
  for (int i = 0; i < 100 && !World::Find<EnemyCannonBallController>(); ++i) Run(0.1);
  ASSERT_TRUE(World::Find<EnemyCannonBallController>());
  EnemyGun& gun = *World::Find<EnemyGun>();
  const Ref<SceneObject> barrel = gun.Object().Find("Figure/mount/Barrel");
  const Vec2 place = barrel->Position();
  gun.Break();
  Run(0.2);
  EXPECT_LT(Distance(barrel->Position(), place), 4);
}

TEST_F(GunsTest, AreLoweredWhenThePostmansDeathInterruptsTheirCrew) {
  Enter();
  Add<LevelProgression>().IsInitialized = true;
  for (const char* crew : {"ZombieCannoneer", "Mortar"}) {
    SCOPED_TRACE(crew);
    SceneObject& gunner = *Assets::Instantiate(std::string(crew), {.position = Vec2{20, -10}});
    Run(1);
    EnemyGun& gun = *World::Find<EnemyGun>();
    const SceneObject& muzzle = gun.GetInChildren<ParticleSystem>(true)->Object();
    const double low = muzzle.Angle();
    const auto isRaised = [&] { return std::abs(SignedAngle(muzzle.Angle() - low)) > 5; };
    AlertEnemies();
    for (int i = 0; i < 100 && !isRaised(); ++i) Run(0.1);
    EXPECT_TRUE(isRaised());
    Player().GOD_MODE = {};
    Player().ReceiveDamage(1000, {}, nullptr);
    Run(1.6);
    holder->RespawnPlayer(false);
    Run(2.4);
    EXPECT_FALSE(isRaised());
    gunner.DestroyNow();
    gun.Object().DestroyNow();
  }
}

}  // namespace quill

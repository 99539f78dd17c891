#include "game/play/enemies/enemy_shield.h"

#include <array>

#include "engine/frame.h"
#include "engine/physics/collider.h"
#include "game/play/enemies/shield_generator.h"
#include "game/play/hits/blast_controller.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/shooting_manager.h"
#include "game/play/shots/projectile.h"
#include "game/play/shots/tap_trigger.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class EnemyShieldTest : public PlayerTest {
 protected:
  EnemyShieldTest() {
    Enter();
    Add<LevelProgression>().IsInitialized = true;
    dome = Assets::Instantiate("EnemyShield"_template, {.position = Vec2{10, 0}});
    for (const double x : {0.0, 20.0}) {
      auto& each =
          *Assets::Instantiate("ShieldGenerator"_template, {.position = Vec2{x, 0}})->Get<ShieldGenerator>();
      each.shieldTransform = dome;
      generators.push_back(each);
    }
  }

  struct Target final : Component, IDamageable {
    static void Describe(Type<Target>&) {}
    HitResult Damage(const DamageArgs&) override {
      ++hits;
      return HitResult::Stopped;
    }
    int hits = 0;
  };

  Ref<SceneObject> dome;
  std::vector<Ref<ShieldGenerator>> generators;
};

TEST_F(EnemyShieldTest, ShieldProtectsUntilItsLastGeneratorIsGone) {
  auto& inside = Add<Target>();
  const auto strikeFrom = [&](Vec2 place) { return Strike(inside, {.Point = {12, 0}, .From = place}); };
  Run(2);
  EXPECT_EQ(strikeFrom({3, 0}), HitResult::Ignored);
  EXPECT_EQ(strikeFrom({8, 0}), HitResult::Stopped) << "a hit from inside must reach the target";
  for (const Ref<ShieldGenerator>& each : generators) {
    EXPECT_EQ(strikeFrom({3, 0}), HitResult::Ignored);
    each->Damage({});
    Run(0.7);
  }
  EXPECT_EQ(strikeFrom({3, 0}), HitResult::Stopped);
  Run(1);
  EXPECT_FALSE(dome);
}

TEST_F(EnemyShieldTest, ObjectsInsideTheShieldStayInPlaceAtAnyFrameRate) {
  Add<SoundManager>().Init();
  Run(0.1);  // the level has begun
  Assets::Instantiate("EnemyShield"_template, {.position = Vec2{40, 0}});
  SceneObject& ship = SceneObject::Create("Ship");
  ship.SetPosition({40, 0});
  ship.Add<Body>();
  ship.Add<BoxCollider>().SetSize({1, 1});
  for (int i = 0; i < 3; ++i) RunFrame(0.1);
  EXPECT_NEAR(ship.Position().y, 0, 0.01);
}

// A late shot may hit the generators of the next stage before the postman arrives there.
TEST_F(EnemyShieldTest, ShieldDisappearsIfItsGeneratorsBreakBeforeItRises) {
  Run(0.1);
  for (const Ref<ShieldGenerator>& each : generators) each->Damage({});
  Run(3);
  EXPECT_FALSE(dome);
}

TEST_F(EnemyShieldTest, DottedPathOfRicochetsEndsAtTheShield) {
  dome->SetParent(&SceneObject::Create("Room"));
  Run(2);
  for (const double height : {3.0, 6.5}) {  // the second path only grazes the shield
    std::array<Vec2, 60> points;
    const int count = ShootingManager::DrawRicochetTrajectory(
        points, {.start = {-10, height}, .velocity = {50, 0}, .radius = 0.2});
    EXPECT_LT(count, 60) << height;
    EXPECT_GT(points[count - 1].x, 0) << height;
  }
}

TEST_F(EnemyShieldTest, ShotsThatMissTheShieldFlyOn) {
  Run(2);
  const Ref<SceneObject> shot =
      Assets::Instantiate("BountyBullet"_template, {.position = Vec2{-10, 6.8}, .active = true});
  shot->Get<Projectile>()->Shoot({1, 0}, 50);
  shot->Get<Body>()->SetGravityScale(0);
  Run(0.6);
  EXPECT_TRUE(shot);
}

TEST_F(EnemyShieldTest, ShieldEndsSlowShotsThatAwaitATap) {
  Run(2);
  for (const TemplateName& kind : {"PufferFish"_template, "QueenCannonBall"_template}) {
    const Ref<SceneObject> shot = Assets::Instantiate(kind, {.position = Vec2{10, 10}, .active = true});
    shot->Get<Body>()->SetGravityScale(0);
    shot->Get<Projectile>()->Shoot({0, -1}, 5);
    EXPECT_TRUE(TapTrigger::IsTapAwaited()) << kind;
    Run(2);
    EXPECT_FALSE(TapTrigger::IsTapAwaited()) << kind;
  }
}

TEST_F(EnemyShieldTest, GeneratorSurvivesAnExplosionButNotAFall) {
  SceneObject& shelf = SceneObject::Create("Shelf");
  shelf.SetPosition({40, 10});
  shelf.Add<BoxCollider>().SetSize({6, 1});
  const Vec2 place{40, 12.5};
  const Ref<SceneObject> generator = Assets::Instantiate("ShieldGenerator"_template, {.position = place});
  Run(0.1);
  BlastController::Spawn(place - Vec2{4, 0}, 9, 900, 0.14);
  Run(1);
  EXPECT_EQ(generator->Position(), place);
  shelf.DestroyNow();
  Run(2);
  EXPECT_FALSE(generator);
}

// The barrel's lid sticks out of the dome.
TEST_F(EnemyShieldTest, NothingOutsideTheShieldIgnitesABarrelInside) {
  const Ref<SceneObject> barrel =
      Assets::Instantiate("ExplosiveBarrel"_template, {.position = Vec2{10, 4.4}});
  Run(2);
  BlastController::Spawn({0, 0}, 9, 900, 0.14);
  Strike(*barrel, {.BossDamage = 0, .BalkDamage = 300, .Point = {10, 7.5}, .From = {10, 10}});
  Run(2);
  EXPECT_TRUE(barrel && barrel->ActiveSelf());
  SceneObject& stove = SceneObject::Create("Stove");
  stove.SetPosition({0, 20});
  barrel->Dispatch(Hook::ParticleHit, [&](Component& each) { each.OnParticleHit(stove); });
  Run(3);
  EXPECT_TRUE(barrel && barrel->ActiveSelf());
  SceneObject& balloon = SceneObject::Create("Balloon");
  balloon.SetPosition({12, 10});
  balloon.Add<Body>().SetGravityScale(0);
  balloon.Add<BoxCollider>();
  Assets::Instantiate("Thunder"_template);
  Run(20);
  EXPECT_TRUE(barrel && barrel->ActiveSelf());
  EXPECT_GT(balloon.Position().y, 11) << "lightning must still push objects outside the shield";
}

// The shield even stops shots that penetrate roofs, and the fists of the punch gun, which appear at their
// target.
TEST_F(EnemyShieldTest, NoShotGetsIntoTheShieldFromAbove) {
  auto& inside = Add<Target>();
  inside.Object().SetPosition({10, 3});
  inside.Object().Add<BoxCollider>();
  Run(2);
  for (const TemplateName& kind :
       {"RegularRocket"_template, "Mini_Nuke"_template, "NukeSkillBomb"_template, "Meteor"_template}) {
    const Ref<SceneObject> shot = Assets::Instantiate(kind, {.position = Vec2{10, 40}, .active = true});
    shot->Get<Projectile>()->Shoot({0, -1}, 40);
    Run(1);
    EXPECT_FALSE(shot) << kind;
  }
  for (const Ref<ShieldGenerator>& each : generators) EXPECT_TRUE(each);
  Assets::Instantiate("OnePunchGun_Projectile_Punches"_template, {.position = Vec2{10, 7}, .active = true});
  Run(1.5);
  EXPECT_EQ(inside.hits, 0);
}

TEST_F(EnemyShieldTest, EnemiesInsideCanShootOut) {
  auto& gunner = Add<Target>();
  Run(2);
  for (const std::string shot : {"EnemyCannonBall", "EnemyFireball", "RedJellyShot"}) {
    const Ref<SceneObject> flying = EnemyShot::Shoot({shot}, {10, 1}, {0, 40}, 10, gunner);
    Run(0.5);
    ASSERT_TRUE(flying) << shot;
    EXPECT_GT(flying->Position().y, 10) << shot;
  }
  EnemyShot::Shoot("EnemyFireball"_template, {14, 0}, {-40, 0}, 10, gunner);
  Run(0.5);
  EXPECT_TRUE(generators[0]->IsRunning()) << "enemy shots must not hit the generators of the shield";
}

TEST_F(EnemyShieldTest, ObjectsInsideMoveAgainWhenTheShieldIsGone) {
  SceneObject& block = *Assets::Instantiate("StoneBlock"_template, {.position = Vec2{10, 2}});
  const SceneObject& wheel = *Assets::Instantiate("RotatingPlatform"_template, {.position = Vec2{10, 10}});
  block.Get<Body>()->Wake();  // as a nearby explosion does
  Run(5);
  EXPECT_NEAR(block.Position().y, 2, 0.05);
  const double angle = wheel.Angle();
  for (const Ref<ShieldGenerator>& each : generators) each->Damage({});
  Run(2);
  EXPECT_LT(block.Position().y, 1);
  EXPECT_GT(SignedAngle(wheel.Angle() - angle), 20);
}

}  // namespace quill

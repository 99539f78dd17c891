#include "game/play/devices/water/water.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/particle_system.h"
#include "engine/terrain/destructible_sprite.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/devices/water/floating_object.h"
#include "game/play/devices/water/geyser.h"
#include "game/play/devices/water/underwater_bubbles.h"
#include "game/play/level/enemy.h"
#include "game/play/level/level_progression.h"
#include "game/play/shots/projectile.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class WaterTest : public PlayerTest {
 protected:
  WaterTest() {
    Add<LevelProgression>().IsInitialized = true;
    water = Assets::Instantiate("Water"_template, {.position = Vec2{0, 0}})->Get<Water>();
    Run(0.6);
  }

  static Body& Drop(Vec2 at, double mass, Tag tag = Tags::Wood) {
    auto& body = Add<Body>();
    body.Object().tag = tag;
    body.Object().SetPosition(at);
    body.Object().Add<BoxCollider>().SetSize({2, 2});
    body.SetMass(mass);
    body.SetGravityScale(3.6);
    return body;
  }
  static std::size_t Splashes() {
    std::size_t count = 0;
    for (const SceneObject* root : World::Roots()) count += root->name == "WaterSplash(Clone)";
    return count;
  }

  Ref<Water> water;
};

TEST_F(WaterTest, NothingSplashesInsideEarth) {
  SceneObject& earth = SceneObject::Create("Earth");
  earth.SetLayer(Layer::Ground);
  PixelGrid pixels({-4, -4}, 80, 120);
  pixels.Fill({{-4, -4}, {4, 8}}, true);
  earth.Add<DestructibleSprite>().SetPixels(std::move(pixels));
  for (const double x : {0, 10}) Drop({x, 3}, 8);  // the first one starts in the ground, so it doesn't splash
  Run(0.6);
  EXPECT_EQ(Splashes(), 1u);
}

TEST_F(WaterTest, FloatingDepthDependsOnMass) {
  const SceneObject& light = Drop({-20, 3}, 4).Object();
  const SceneObject& heavy = Drop({0, 3}, 20).Object();
  const SceneObject& stone = Drop({20, 3}, 20, Tags::Stone).Object();
  const SceneObject& earth = Drop({50, 3}, 6, Tags::Ground).Object();
  Run(0.6);
  EXPECT_EQ(Splashes(), 4u);
  Run(7);
  EXPECT_NEAR(light.Position().y, 1 - 2 * 4 / 28.0, 0.1);
  EXPECT_NEAR(heavy.Position().y, 1 - 2 * 20 / 28.0, 0.1);
  EXPECT_LT(stone.Position().y, -10);
  EXPECT_LT(earth.Position().y, -10);
  EXPECT_FALSE(light.Get<Body>()->Awake());
  EXPECT_NEAR(water->SurfaceYAt(-20), 0, 0.01);

  // A body keeps floating while any of its colliders is in the water.
  Body& raft = Drop({40, 0.5}, 8);
  auto& mast = raft.Object().Add<BoxCollider>();
  mast.SetSize({0.2, 1});
  mast.SetOffset({0, -1});
  Run(3);
  const double height = raft.Object().Position().y;
  mast.SetEnabled(false);
  Run(3);
  EXPECT_NEAR(raft.Object().Position().y, height, 0.2);
}

TEST_F(WaterTest, FastShotsBounceOffWaterAndSlowOnesSink) {
  struct Case {
    Vec2 velocity;
    bool skims;
  };
  for (const Case& each : {Case{{24, -7}, true}, Case{{18, -7}, false}}) {
    Flight flight{.position = {0, 0.1}, .velocity = each.velocity, .gravityScale = 2};
    double highest = -1;
    for (int i = 0; i < 50; ++i) {
      flight.ApplyDeflectors();
      flight.Move();
      highest = std::max(highest, flight.position.y);
    }
    EXPECT_EQ(highest > 1, each.skims) << each.velocity.x;
  }
}

TEST_F(WaterTest, FastShotSinksOnceItHitsSomethingUnderWater) {
  auto& cliff = Add<Body>();
  cliff.SetKind(BodyType::Static);
  cliff.Object().SetPosition({12, -10});
  cliff.Object().Add<BoxCollider>().SetSize({2, 18});
  SceneObject& ball = *Assets::Instantiate("StoneCannonBall"_template, {.position = Vec2{-4, 2}});
  ball.SetActive(true);
  ball.Get<Projectile>()->Shoot(Vec2{30, -22}.Normalized(), 42);
  Run(2);
  EXPECT_LT(ball.Position().y, -5);
}

TEST_F(WaterTest, EachShotReactsToWaterAsItsTemplateSays) {
  struct Case {
    TemplateName shot;
    bool splashes, isGone;
    double lowest, highest;  // limits of the shot's height after one second
  };
  for (const Case& each : {Case{"RegularRocket"_template, true, false, 0, 10},       // bounces off the water
                           Case{"ZodoziShuriken"_template, false, false, -30, -15},  // passes through
                           Case{"BombarderBomb"_template, true, true, 0, 0}}) {      // explodes
    const std::size_t before = Splashes();
    const Ref<Projectile> shot =
        Assets::Instantiate(each.shot, {.position = Vec2{-10, 1}})->Get<Projectile>();
    shot->Object().SetActive(true);
    shot->Shoot(Vec2{24, -12}.Normalized(), 30);
    Run(1);
    EXPECT_EQ(Splashes() > before, each.splashes) << each.shot;
    EXPECT_EQ(!shot, each.isGone) << each.shot;
    if (!shot) continue;
    EXPECT_GT(shot->Object().Position().y, each.lowest) << each.shot;
    EXPECT_LT(shot->Object().Position().y, each.highest) << each.shot;
    shot->Object().DestroyNow();
    Run(2.5);
  }
}

TEST_F(WaterTest, AShotLeavesBubblesOnlyUnderWater) {
  auto& shot = *Assets::Instantiate("RegularRocket"_template, {.position = Vec2{0, 1}})->Get<Projectile>();
  shot.Object().SetActive(true);
  shot.Shoot({0.7, -0.7}, 15);
  Run(0.3);
  const auto* bubbles = shot.GetInChildren<UnderwaterBubbles>()->GetInChildren<ParticleSystem>();
  EXPECT_TRUE(bubbles->IsPlaying());
  shot.Object().SetPosition({0, 3});
  Run(0.04);
  EXPECT_FALSE(bubbles->IsPlaying());
}

TEST_F(WaterTest, WaterAndBackdropMoveToTheHeightOfTheNextStage) {
  const SceneObject& backdrop = *Assets::Instantiate("PirateIsland"_template);
  const SceneObject& cloud = *Assets::Instantiate("SkyCloud1"_template, {.position = Vec2{0, 20}});
  Assets::Instantiate("Water"_template, {.position = Vec2{84, 3}});
  EXPECT_FALSE(water->IsReady());
  Run(1.1);
  EXPECT_TRUE(water->IsReady());
  EXPECT_NEAR(water->SurfaceYAt(0), 3, 1e-6);
  EXPECT_NEAR(cloud.Position().y, 23, 1e-6);
  EXPECT_EQ(World::FindAll<Water>(), std::vector{water.Get()});
  EXPECT_NEAR(backdrop.Find("Land and sea/At the water")->Position().y, water->Object().Position().y, 0.01);
}

TEST_F(WaterTest, RaftCarriesItsLoadUntilItBreaks) {
  SceneObject& raft = *Assets::Instantiate("ToastFloat"_template, {.position = Vec2{0, 0.6}});
  Body& barrel = Drop({1, 1.6}, 5);
  barrel.Object().SetParent(&raft);
  SceneObject& stage = SceneObject::Create("Stage");
  raft.SetParent(&stage);
  raft.SetActive(false);
  raft.SetActive(true);
  Run(3);
  EXPECT_NEAR(raft.Position().y, 0.6, 0.1);
  EXPECT_NEAR(barrel.Object().LocalPosition().y, 1, 0.05);
  Strike(raft, {});
  Strike(raft, {});  // a second hit in the same moment
  Run(0.1);
  EXPECT_EQ(barrel.Object().Parent(), &stage)
      << "the barrel must return to the stage, or rockets would fly through it";
  EXPECT_EQ(barrel.Kind(), BodyType::Dynamic);
}

TEST_F(WaterTest, HitOnARaftKillsItsCrew) {
  SceneObject& raft = *Assets::Instantiate("Buoy3"_template, {.position = Vec2{0, 0.6}});
  std::vector<const Enemy*> crew;
  for (const double place : {-2.5, 3.0}) {
    SceneObject& rider = *Assets::Instantiate("PirateArcher"_template);
    rider.SetParent(&raft);
    rider.SetLocalPosition({place, 0});
    crew.push_back(rider.Get<Enemy>());
  }
  raft.SetActive(false);
  raft.SetActive(true);
  Run(3);
  Strike(raft, {.From = {-6, 1}});  // the hit reaches the boards, but is too weak to break any
  EXPECT_FALSE(crew[0]->isDead || crew[1]->isDead);
  Strike(raft, {.BossDamage = 0, .BalkDamage = 300, .Point = {-4, 0.6}, .From = {-4.5, 1}});
  EXPECT_TRUE(crew[0]->isDead && crew[1]->isDead);
}

TEST_F(WaterTest, ExplosionStopsAGeyserUntilItsNextEruption) {
  auto& geyser = *Assets::Instantiate("Geyser"_template, {.position = Vec2{0, 5}})->Get<Geyser>();
  const Collider& column = *geyser.Get<Collider>();
  Run(1);
  EXPECT_TRUE(column.Contains({0, 18}));
  Body& plank = Drop({0, 16}, 5);
  Physics::Sleep(plank);
  geyser.Damage({.Reach = 3.8});
  EXPECT_FALSE(column.Enabled());
  EXPECT_TRUE(plank.Awake()) << "the plank must wake up, or it would hang in the air";
  Run(4.8);
  EXPECT_FALSE(column.Enabled());
  Run(0.4);
  EXPECT_TRUE(column.Enabled());
  Run(5.1);
  EXPECT_FALSE(column.Enabled());
}

TEST_F(WaterTest, SteadyGeyserResumesAfterAnExplosion) {
  const Template steady("Steady",
                        Json::parse(R"({"base": "Geyser", "fields": {"Geyser": {"_randomize": false}}})"),
                        Assets::Template);
  auto& geyser = *Instantiate(steady).Get<Geyser>();
  const Collider& column = *geyser.Get<Collider>();
  Run(10);
  for (int i = 0; i < 2; ++i) {
    EXPECT_TRUE(column.Enabled());
    geyser.Damage({.Reach = 3.8});
    EXPECT_FALSE(column.Enabled());
    Run(5.2);
  }
  EXPECT_TRUE(column.Enabled());
}

}  // namespace quill

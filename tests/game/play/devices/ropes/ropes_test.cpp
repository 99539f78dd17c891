#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "game/base/tags.h"
#include "game/play/devices/ropes/air_balloon.h"
#include "game/play/devices/ropes/chain_builder.h"
#include "game/play/devices/ropes/physics_chain.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/hits/explosion.h"
#include "game/play/level/enemy.h"
#include "game/play/structures/rope.h"
#include "game/play/weapons/laser_gun.h"
#include "game/profile/progress/player_progress.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class HangingTest : public PlayerTest {
 protected:
  static std::vector<HingeJoint*> Open(const SceneObject& chain) {
    std::vector<HingeJoint*> open = chain.GetAllInChildren<HingeJoint>();
    std::erase_if(open, [](const HingeJoint* each) { return each->IsActive(); });
    return open;
  }
};

TEST_F(HangingTest, ChainCarriesItsBallUntilAnExplosionBreaksALink) {
  SceneObject& chain = *Assets::Instantiate("Chain"_template, {.position = Vec2{0, 10}});
  const SceneObject& ball = *chain.Find("WreckingBall(Clone)");
  ball.Get<Body>()->AddImpulse({1500, 0});
  Run(6);
  EXPECT_TRUE(Open(chain).empty());
  EXPECT_NEAR(Distance(ball.Position(), chain.Position()), 6.25, 0.1);

  auto& builder = *chain.Get<ChainBuilder>();
  EXPECT_EQ(builder.Damage({.Point = {0, 6.6}}), HitResult::Ignored);  // bullets don't break links
  // The blast reaches several links, but only one breaks.
  Explosion().Burst({0.8, 6.6});
  Run(0.3);
  EXPECT_EQ(Open(chain).size(), 1u);
  EXPECT_LT(ball.Position().y, 3);
}

TEST_F(HangingTest, ExplosionAtTheBallBreaksTheChainUnlessItIsUnbreakable) {
  for (const bool isUnbreakable : {false, true}) {
    SceneObject& chain = *Assets::Instantiate("Chain"_template, {.position = Vec2{0, 10}});
    chain.Get<ChainBuilder>()->isUnbreakable = isUnbreakable;
    Explosion().Burst(chain.Find("WreckingBall(Clone)")->Get<Body>()->WorldMassCenter());
    Run(0.1);
    EXPECT_EQ(Open(chain).size(), isUnbreakable ? 0u : 1u);
    chain.Destroy();
  }
}

// Later stages are inactive until they begin.
TEST_F(HangingTest, ChainOfALaterStageFallsWithItsSupport) {
  const Ref<SceneObject> girder = Assets::Instantiate("M_Beam_Long1"_template, {.position = Vec2{0, 10.4}});
  girder->Get<Body>()->SetKind(BodyType::Static);
  SceneObject& chain = *Assets::Instantiate("Chain"_template, {.position = Vec2{0, 10}});
  Run(0.1);
  for (const bool on : {false, true}) chain.SetActive(on);
  Run(1);
  EXPECT_TRUE(Open(chain).empty());
  girder->Destroy();
  Run(1);
  EXPECT_EQ(Open(chain).size(), 1u);
}

TEST_F(HangingTest, RackHangsFromItsOtherChainWhenOneBreaks) {
  auto& builder = *Assets::Instantiate("Chain"_template, {.active = false})->Get<ChainBuilder>();
  builder.head = "DoubleHead"_template;
  builder.Object().SetPosition({0, 15});
  builder.Object().SetActive(true);
  builder.Damage({.From = {2.68, 12}, .Blast = Destruction{}});
  Run(6);
  EXPECT_EQ(Open(builder.Object()).size(), 1u);
  EXPECT_NEAR(builder.Object().Find("DoubleHead(Clone)")->Position().x, -2.68, 1.5);
  EXPECT_GT(builder.Object().Find("DoubleHead(Clone)")->Position().y, 4);
}

TEST_F(HangingTest, LaserBeamCutsAllChainsItCrosses) {
  auto& builder = *Assets::Instantiate("Chain"_template, {.active = false})->Get<ChainBuilder>();
  builder.head = "DoubleHead"_template;
  builder.Object().SetPosition({0, 15});
  builder.Object().SetActive(true);
  auto& gun = *Assets::Instantiate("BigLaserGun"_template, {.position = Vec2{-20, 12}})->Get<LaserGun>();
  gun.Setup(*PlayerProgress::Instance()->weaponsManager.Find(&Weapon::weaponType, "BigLaserGun"));
  gun.ShootProjectile({1, 0}, 0, 0);
  Run(1);
  EXPECT_LT(builder.Object().Find("DoubleHead(Clone)")->Position().y, 3);
}

TEST_F(HangingTest, ChainBetweenPostsHoldsUntilAnExplosionHitsIt) {
  SceneObject& chain = *Assets::Instantiate("ChainSpan"_template, {.active = false});
  const auto post = [&](const char* name, Vec2 at) { SceneObject::Create(name, &chain).SetPosition(at); };
  post("From", {-5, 10});
  post("To", {5, 8});
  auto& span = *chain.Get<PhysicsChain>();
  span._start = chain.Find("From");
  span._end = chain.Find("To");
  chain.SetActive(true);
  const std::vector<Body*> links = chain.GetAllInChildren<Body>();
  const Vec2 middle = links[links.size() / 2]->Object().Position();
  EXPECT_LT(middle.y, 8.5);
  links.front()->AddImpulse({60, 0});
  Run(8);
  EXPECT_TRUE(Open(chain).empty());
  EXPECT_LT(Distance(links[links.size() / 2]->Object().Position(), middle), 0.4);  // hangs as before the push

  Explosion().Burst(links.back()->Object().Position());
  Run(1);
  EXPECT_FALSE(Open(chain).empty());
  EXPECT_TRUE(links.front()->Get<HingeJoint>()->IsActive());
}

TEST_F(HangingTest, PlatformStaysLevelUntilItLosesABalloon) {
  SceneObject& whole = *Assets::Instantiate("BalloonPlatform"_template, {.position = Vec2{0, 0}});
  const SceneObject& board = *whole.Find("platform");
  Run(5);
  EXPECT_NEAR(board.Position().y, 0, 0.3);
  EXPECT_NEAR(SignedAngle(board.Angle()), 0, 1);

  whole.Find("rope1")->Get<Rope>()->Tear({-2.8, 3});
  Run(0.5);
  EXPECT_GT(std::abs(SignedAngle(board.Angle())), 30);
  whole.Find("balloon2")->Get<AirBalloon>()->Damage({});
  Run(1);
  EXPECT_LT(board.Position().y, -6);
}

TEST_F(HangingTest, EnemyShotsPopAllBalloonsExceptThoseOfTheShooter) {
  auto& thrower = SceneObject::Create("Thrower").Add<Enemy>();
  for (const TemplateName& shot : {"Arrow"_template, "Spear"_template, "ThrownAxe"_template,
                                   "EnemyCannonBall"_template, "EnemyFireball"_template})
    for (const bool isOwn : {true, false}) {
      const Ref<SceneObject> balloon = Assets::Instantiate("RedBalloon"_template, {.position = Vec2{0, 0}});
      SceneObject* thrown = EnemyShot::Shoot(shot, {isOwn ? 25.0 : 35.0, 0}, {}, 1, thrower);
      thrown->Get<Body>()->SetVelocity({-120, 2});
      Run(0.5);
      EXPECT_EQ(balloon != nullptr, isOwn) << shot << " " << isOwn;
      if (balloon) balloon->DestroyNow();
    }
}

TEST_F(HangingTest, BalloonArmorTakesOneHitPerSecond) {
  const Ref<SceneObject> balloon = Assets::Instantiate("ArmoredBalloon"_template, {.position = Vec2{0, 0}});
  const auto plates = [&] { return balloon->GetAllInChildren<Body>().size() - 1; };
  const std::size_t after[] = {2, 2, 1, 1, 0, 0};
  for (const std::size_t left : after) {
    balloon->Get<AirBalloon>()->Damage({});
    Run(0.6);
    EXPECT_EQ(plates(), left);
  }
  balloon->Get<AirBalloon>()->Damage({});
  Run(0.1);
  EXPECT_FALSE(balloon);

  const Ref<SceneObject> burnt = Assets::Instantiate("ArmoredBalloon"_template, {.position = Vec2{0, 0}});
  burnt->Get<AirBalloon>()->Damage({.CustomData = Tags::LaserBeam});
  Run(0.1);
  EXPECT_FALSE(burnt) << "a laser beam must destroy an armored balloon at once";
}

}  // namespace quill

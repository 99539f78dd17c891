#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_mask.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/rock.h"
#include "game/base/tags.h"
#include "game/play/enemies/jellies/jelly_projectile.h"
#include "game/play/enemies/jellies/jelly_stain.h"
#include "game/play/enemies/jellies/jumping_jelly.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/shots/projectile.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class JellyTest : public PlayerTest {
 protected:
  JellyTest() {
    Enter();
    auto& level = Add<LevelProgression>();
    level.IsInitialized = true;
    level._stages.resize(1);
  }

  static JellyEnemy& Make(const std::string& kind, Vec2 at) {
    auto& jelly = *Assets::Instantiate(kind, {.position = at})->Get<JellyEnemy>();
    Run(0.7);
    return jelly;
  }
};

TEST_F(JellyTest, SurvivesOnlyBallsAndBullets) {
  struct Case {
    const char* name;
    DamageArgs hit;
    double seconds;  // until the jelly is dead; 0: never
  };
  const Case cases[] = {{"a cannonball", {.Type = KillerType::CannonBall}, 0},
                        {"a minigun bullet", {.CustomData = Tags::MinigunBullet}, 0},
                        {"damage that doesn't hurt bosses", {.BossDamage = 0}, 0},
                        {"an explosion", {}, 0.1},
                        {"poison", {.Type = KillerType::Poison}, 1.1}};
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    JellyEnemy& jelly = Make("RedJelly", {20, -7.8});
    int deaths = 0;
    jelly.enemyDied.Add(holder, [&] { ++deaths; });
    const Ref<JellyEnemy> alive = jelly;
    jelly.Damage(each.hit);
    Run(std::max(0.0, each.seconds - 0.2));
    EXPECT_EQ(deaths, each.seconds == 0.1);
    Run(2);
    EXPECT_EQ(deaths, each.seconds > 0);
    if (alive) alive->Object().DestroyNow();
  }
}

TEST_F(JellyTest, StainsEndAtTheEdgesOfTheRock) {
  SceneObject& rock = *Assets::Instantiate("IndestructibleGround"_template, {.active = false});
  rock.Get<Rock>()->block = {{10, -10}, {20, -4}};
  rock.name = "IndestructibleGround";  // the name used in levels
  rock.SetActive(true);
  Make("BlueJelly", {15, -1.8}).Damage({});
  const auto* stain = rock.Find("JellyStain(Clone)");
  ASSERT_TRUE(stain);
  std::vector<Polygon> shapes;
  stain->GetInChildren<SpriteMask>()->AddShapes(shapes);
  const auto isShown = [&](Vec2 place) {
    return std::ranges::any_of(shapes, [&](const Polygon& each) { return Contains(each, place); });
  };
  EXPECT_TRUE(isShown({15, -4.2}));
  EXPECT_FALSE(isShown({15, -3.9}));
  EXPECT_FALSE(isShown({9.9, -6}));
  EXPECT_FALSE(isShown({10.1, -4.1}));  // the rock's corners are round
  for (const auto* each : stain->GetAllInChildren<SpriteRenderer>())
    EXPECT_EQ(each->maskInteraction, MaskInteraction::VisibleInside);

  // The number of stains is limited.
  for (int i = 0; i < 30; ++i) {
    JellyStain::Leave(JellyType::Red, *rock.Get<Collider>(), {15, -1.8}, 1);
    Run(frame);
  }
  EXPECT_EQ(rock.GetAllInChildren<JellyStain>().size(), 20u);
}

TEST_F(JellyTest, AwakeJumpingJellyApproachesAndHurtsOnContact) {
  JellyEnemy& hopper = Make("JumpingJelly", {10, -8.9});
  const Ref<JellyEnemy> alive = hopper;
  const int health = Player().healthPoints;
  Run(4);
  EXPECT_NEAR(hopper.Object().Position().x, 10, 0.5);
  hopper.ForceAlert();
  for (int i = 0; i < 30 && alive; ++i) Run(1);
  EXPECT_FALSE(alive);
  EXPECT_EQ(Player().healthPoints, health - 20);
}

TEST_F(JellyTest, BossDoesNotBurstOnContact) {
  const Vec2 there = Player().Object().Position() + Vec2{4, 0};
  const Ref<JellyEnemy> boss =
      *Assets::Instantiate("JellyBoss"_template, {.position = there})->Get<JellyEnemy>();
  Run(2);
  EXPECT_TRUE(boss);
}

TEST_F(JellyTest, PathLeadsItsJellyInACircle) {
  SceneObject& path = *Assets::Instantiate("JellyPath"_template, {.position = Vec2{10, 10}});
  Run(0.7);
  auto& jelly = *World::Find<JellyEnemy>();
  const Vec2 start = jelly.Object().Position();
  Run(2);
  EXPECT_LT(Distance(jelly.Object().Position(), start), 0.1);
  jelly.ForceAlert();
  double farthest = 0;
  for (int i = 0; i < 18; ++i) {  // one round is 36 units long and takes 9 seconds
    Run(0.5);
    farthest = std::max(farthest, Distance(jelly.Object().Position(), start));
  }
  EXPECT_GT(farthest, 12);
  EXPECT_LT(Distance(jelly.Object().Position(), start), 3);
  const Ref<SceneObject> circle = path;
  jelly.Damage({});
  Run(0.1);
  EXPECT_FALSE(circle);
  EXPECT_TRUE(LevelProgression::Instance()->GetAliveEnemies().empty());
}

TEST_F(JellyTest, BulletGetsStuckInside) {
  const JellyEnemy& jelly = Make("GreenJelly", {20, -7.8});
  const Ref<Projectile> ball =
      Assets::Instantiate("BountyBullet"_template, {.position = Vec2{12, -7.8}})->Get<Projectile>();
  ball->Object().SetActive(true);
  ball->Shoot({1, 0}, 40);
  Run(0.5);
  EXPECT_FALSE(ball);
  EXPECT_FALSE(jelly.isDead);
  const SceneObject* picture = World::FindObject("Picture");
  ASSERT_TRUE(picture);
  EXPECT_TRUE(picture->IsSelfOrDescendantOf(jelly.Object()));
}

TEST_F(JellyTest, OnlyTheLastEightBulletsStickInAJelly) {
  const JellyEnemy& jelly = Make("GreenJelly", {20, -7.8});
  for (int i = 0; i < 12; ++i) {
    SceneObject& tooth = *Assets::Instantiate("MiniGun_Bullet"_template, {.position = Vec2{12, -7.8}});
    tooth.Find("Picture")->SetLocalScale({1 + i / 100.0, 1});  // to recognize this bullet later
    tooth.SetActive(true);
    tooth.Get<Projectile>()->Shoot({1, 0}, 60);
    Run(0.1);
  }
  Run(0.5);
  EXPECT_FALSE(jelly.isDead);
  std::vector<double> kept;
  for (const SpriteRenderer* each : jelly.Object().GetAllInChildren<SpriteRenderer>())
    if (each->Object().name == "Picture") kept.push_back(std::abs(each->Object().WorldScale().x));
  EXPECT_EQ(kept.size(), 8u);
  EXPECT_GT(std::ranges::min(kept), 1.035);
}

TEST_F(JellyTest, GreenJellySpitsOnlyIfSpawnedDuringAFight) {
  struct Case {
    const char* kind;
    bool isForced, spits;
  };
  for (const Case& each :
       {Case{"RedJelly", false, true}, Case{"GreenJelly", false, false}, Case{"GreenJelly", true, true}}) {
    SCOPED_TRACE(each.kind);
    JellyEnemy& jelly = Make(each.kind, {20, -7.8});
    if (each.isForced)
      jelly.ForceAlert();
    else
      LevelEvents::attackedCastleEvent.Raise();
    Run(1.9);
    EXPECT_EQ(World::Find<JellyProjectile>() != nullptr, each.spits);
    jelly.Object().DestroyNow();
    while (auto* shot = World::Find<JellyProjectile>()) shot->Object().DestroyNow();
  }
}

TEST_F(JellyTest, SpitsAgainWhenThePostmanIsRevived) {
  const JellyEnemy& jelly = Make("RedJelly", {20, -7.8});
  LevelEvents::attackedCastleEvent.Raise();
  Run(0.5);
  Player().ReceiveDamage(1000, {}, nullptr);
  Run(5);
  EXPECT_FALSE(World::Find<JellyProjectile>());
  holder->RespawnPlayer(false);
  Run(4);
  EXPECT_TRUE(World::Find<JellyProjectile>());
  EXPECT_FALSE(jelly.isDead);
}

TEST_F(JellyTest, BossSplitsUntilItsLastFormDies) {
  auto& level = *LevelProgression::Instance();
  level._stages[0].isBossStage = true;
  const ScopedHold unhurt = Player().GOD_MODE.Acquire();
  JellyEnemy* form = &Make("JellyBoss", {22, -3.8});
  level.AddEnemy(*form);
  form->ForceAlert();
  int ends = 0;
  LevelEvents::bossDied.Add(&level, [&] { ++ends; });

  // Returns the boss's current form, or null when it is dead. Jumping jellies don't count.
  const auto formNow = [] {
    for (JellyEnemy* each : World::FindAll<JellyEnemy>())
      if (!dynamic_cast<JumpingJelly*>(each)) return each;
    return static_cast<JellyEnemy*>(nullptr);
  };
  std::string forms;
  while (form && forms.size() < 9) {
    const char name = form->Object().name[0];
    if (forms.empty() || forms.back() != name) forms += name;
    form->Damage({});
    for (int i = 0; i < 100 && (form = formNow()) && form->Object().name[0] == name; ++i) Run(0.2);
  }
  EXPECT_EQ(forms, "BMSG");
  Run(0.1);
  EXPECT_EQ(ends, 1);
  EXPECT_TRUE(level.GetAliveEnemies().empty());  // the jumping jellies died with the boss
}

TEST_F(JellyTest, BossSplitsInPlaceIfItsWayBackIsBlocked) {
  SceneObject& wall = *Assets::Instantiate("IndestructibleGround"_template, {.active = false});
  wall.Get<Rock>()->block = {{30, -10}, {32, 10}};
  wall.SetActive(true);
  SceneObject& boss =
      *Assets::Instantiate("JellyBoss"_template, {.position = Vec2{22, -3.8}, .active = false});
  boss.Find("jellySpawnPosition")->SetLocalPosition({40, 0});
  boss.SetActive(true);
  Run(0.7);
  const Ref<JellyEnemy> big = boss.Get<JellyEnemy>();
  for (int hits = 0; hits < 2; ++hits) {
    big->Damage({});
    Run(1.1);
  }
  Run(9);
  EXPECT_FALSE(big);
}

}  // namespace quill

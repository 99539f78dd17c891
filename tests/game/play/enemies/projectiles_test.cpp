#include "engine/audio/audio_source.h"
#include "engine/frame.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "engine/physics/queries.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/terrain.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/devices/power/device_button.h"
#include "game/play/enemies/armour.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/projectile_destroyer.h"
#include "game/play/hits/blast_controller.h"
#include "game/play/hits/killer_radius.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/shots/balls/bounty_bullet.h"
#include "game/play/shots/balls/puffer_fish_controller.h"
#include "game/play/shots/bombs/bouncing_grenade_controller.h"
#include "game/play/shots/enemy/arrow_controller.h"
#include "game/play/shots/enemy/enemy_fireball.h"
#include "game/play/shots/enemy/sword_controller.h"
#include "game/play/shots/enemy/wizard_bubble_projectile.h"
#include "game/play/shots/rockets/bunker_bomb.h"
#include "game/play/structures/explodable.h"
#include "game/play/structures/wood_barricade.h"
#include "game/play/view/camera_controller.h"
#include "game/profile/progress/played_level.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

// An enemy that counts the hits it takes and never dies.
class Target final : public EnemyController {
 public:
  Target() { IsInited = true; }

  int hits = 0;
  KillerType type = KillerType::Regular;
  Vec2 from;
  HitResult answer = HitResult::Stopped;
  bool isSpared = false;

  bool IgnoresFriendlyFire() const override { return isSpared; }
  int Health() const override { return isDead ? 0 : 100 - hits; }
  HitResult DamageEnemy(const DamageArgs& hit) override {
    ++hits;
    type = hit.Type;
    from = hit.From;
    isDead = answer == HitResult::FliesOn;
    return answer;
  }
  void GetPoisoned() override { isPoisoned = true; }

 protected:
  void Init() override {}
  void PlayDeath(const DamageArgs&) override {}
};

class ProjectilesTest : public PlayerTest {
 protected:
  ProjectilesTest() {
    Assets::Instantiate("Earth"_template, {.parent = &level});
    Assets::Instantiate("Bedrock"_template, {.parent = &level});
  }

  // A static post.
  SceneObject& Post(Vec2 at, Tag tag, int layer, SceneObject* parent) {
    SceneObject& post = SceneObject::Create("Post", parent);
    post.tag = tag;
    post.SetLayer(layer);
    post.SetPosition(at);
    post.Add<Body>().SetKind(BodyType::Static);
    post.Add<BoxCollider>().SetSize({1, 4});
    return post;
  }
  Target& Enemy(Vec2 at) {
    auto& enemy = SceneObject::Create("Enemy", &level).Add<Target>();
    enemy.Object().SetPosition(at);
    Post(at, Tags::Enemy, Layer::enemy, &enemy.Object());
    return enemy;
  }

  Projectile& Fire(const std::string& shot, Vec2 from, Vec2 velocity) {
    SceneObject& made = *Assets::Instantiate(shot, {.position = from});
    made.SetActive(true);
    auto& projectile = *made.Get<Projectile>();
    projectile.projectileDisabled.Add(&level, [this] { ++ended; });
    projectile.Shoot(velocity, 1);
    return projectile;
  }

  static int Count(std::string_view name) {
    return static_cast<int>(std::ranges::count(World::Roots(), name, &SceneObject::name));
  }
  static bool IsEarthAt(Vec2 place) { return Physics::FirstAtPoint(place, {.layers = Layer::allGround}); }

  SceneObject& level = SceneObject::Create("Level");
  int ended = 0;
};

TEST_F(ProjectilesTest, RocketHitsAnEnemyOncePushesObjectsAndLeavesACrater) {
  Target& enemy = Enemy({12, -8});
  Body& crate = *Post({7, -8}, Tag(), Layer::Default, &level).Get<Body>();
  crate.SetKind(BodyType::Dynamic);
  crate.SetMass(4);
  const Ref<Projectile> rocket = Fire("RegularRocket", {0, -8.5}, {30, 0});
  crate.Object().SetLayer(Layer::deadBody);  // rockets pass through dead bodies
  Run(0.5);
  EXPECT_FALSE(rocket);
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(enemy.hits, 1);
  EXPECT_LT(crate.Velocity().x, -3);
  EXPECT_FALSE(IsEarthAt({11, -11}));
  EXPECT_TRUE(IsEarthAt({20, -11}));
}

TEST_F(ProjectilesTest, RocketFliesThroughStarsAndObjectsThatAreNotPartOfTheLevel) {
  const struct {
    Tag tag;
    bool stands, stops;
  } cases[] = {{Tags::Wood, true, true}, {Tags::Star, true, false}, {Tags::Wood, false, false}};
  for (const auto& each : cases) {
    SceneObject& post = Post({10, 20}, each.tag, Layer::Default, each.stands ? &level : nullptr);
    ended = 0;
    const Ref<Projectile> rocket = Fire("RegularRocket", {6, 20}, {40, 0});
    Run(0.3);
    EXPECT_EQ(ended, each.stops) << each.tag.Name() << " " << each.stands;
    if (rocket) rocket->Object().DestroyNow();
    post.DestroyNow();
  }
}

TEST_F(ProjectilesTest, ShotsInFlightEndWithTheirStage) {
  Enter();
  const double here = Player().Object().Position().x;
  const struct {
    // Where the rocket starts, relative to the postman, and its speed. The last rocket starts far away from
    // him, like a fragment of another shot.
    double ahead, speed;
    bool movesOn;
  } cases[] = {{0, 80, false}, {0, 80, true}, {60, 20, true}};
  for (const auto& each : cases) {
    ended = 0;
    const Ref<Projectile> rocket = Fire("RegularRocket", {here + each.ahead, 90}, {each.speed, 0});
    if (each.movesOn) LevelEvents::stagePassed.Raise();
    Run(1);
    EXPECT_EQ(ended, each.movesOn) << each.ahead;
    if (rocket) rocket->Object().DestroyNow();
  }
  const Ref<Projectile> slow = Fire("RegularRocket", {here, 90}, {});
  const Ref<SceneObject> punches =
      Assets::Instantiate("OnePunchGun_Projectile_Punches"_template, {.active = true});
  Run(0.1);
  holder->ChangePosition();
  Run(0.1);
  EXPECT_FALSE(slow);
  EXPECT_FALSE(punches);
}

TEST_F(ProjectilesTest, EnemyShotsFlyThroughOtherEnemiesAndNearbyBarrels) {
  Target &gunner = Enemy({0, 20}), &ahead = Enemy({-25, 20}), &farAway = Enemy({-35, 20});
  Target& boss = Enemy({-32.5, 20});
  boss.isSpared = true;
  const Ref<SceneObject> barrel =
      Assets::Instantiate("ExplosiveBarrel"_template, {.position = Vec2{-3, 18.4}, .parent = &level});
  for (const TemplateName& shot : {"EnemyFireball"_template, "EnemyCannonBall"_template}) {
    farAway.hits = 0;
    EnemyShot::Shoot(shot, {-1, 20}, {-90, 4}, 10, gunner);
    Run(2);  // by now, a barrel that was hit would have exploded
    EXPECT_EQ(ahead.hits + boss.hits, 0) << shot;
    EXPECT_GT(farAway.hits, 0) << shot;
    EXPECT_TRUE(barrel) << shot;
  }
}

TEST_F(ProjectilesTest, EnemyShotsFlyOnlyThroughObstaclesNextToTheShooter) {
  Target& gunner = Enemy({0, 20});
  for (const auto& [pillar, passes] : {std::pair{-6.0, true}, {-15.0, false}}) {
    SceneObject& post = Post({pillar, 20}, Tags::Wood, Layer::Default, &level);
    SceneObject& ball = *EnemyShot::Shoot("EnemyCannonBall"_template, {-1, 20}, {-90, 0}, 10, gunner);
    Run(0.3);
    EXPECT_EQ(ball.Position().x < pillar, passes) << pillar;
    ball.DestroyNow();
    post.DestroyNow();
  }
}

// Otherwise, balls that have come to rest float above the ground.
TEST_F(ProjectilesTest, BallsOfEnemiesAreAsLargeAsTheyLook) {
  for (const char* kind : {"EnemyCannonBall", "EnemyExplosiveCannonBall", "IceCube", "Olive", "ParrotSeed",
                           "Pellet", "Peppercorn", "PickledBall"}) {
    const SceneObject& ball = *Assets::Instantiate(std::string(kind), {.active = true});
    const Vec2 visible = ball.GetInChildren<SpriteRenderer>()->Bounds().Size();
    EXPECT_NEAR(2 * ball.Get<CircleCollider>()->Radius(), visible.y, 0.2) << kind;
  }
}

TEST_F(ProjectilesTest, BubblesFloatEquallyFastInAZigzagAndStraight) {
  constexpr double seconds = 0.6;
  for (const TemplateName& kind : {"LightBubble"_template, "DarkBubble"_template}) {
    SceneObject& bubble = *Assets::Instantiate(kind, {.position = Vec2{0, 20}, .active = true});
    bubble.Get<WizardBubbleProjectile>()->SetTarget({-25, 20});
    double way = 0;
    for (double time = 0; time < seconds; time += frame) {
      const Vec2 before = bubble.Position();
      RunFrame(frame);
      way += Distance(before, bubble.Position());
    }
    EXPECT_NEAR(way / seconds, 25, 1.5) << kind;
  }
}

TEST_F(ProjectilesTest, ExplosionHurtsThePostmanAtMostOnce) {
  Enter();
  const Vec2 chest = holder->Object().Position() + Vec2{0, 3};
  for (const auto& [type, health] : {std::pair{KillerType::NoPlayerDmg, 100}, {KillerType::Regular, 70}}) {
    SceneObject& area = *Assets::Instantiate("KillerRadius"_template, {.position = chest});
    area.Get<KillerRadius>()->Setup(3.8, {.Type = type, .PlayerDamage = 30});
    area.SetActive(true);
    Run(0.3);
    EXPECT_EQ(Player().healthPoints, health);
  }
}

TEST_F(ProjectilesTest, APushIsTheSameAtEveryFrameRate) {
  double speeds[2];
  for (const double length : {0.005, 0.1}) {
    Body& body = SceneObject::Create("Body").Add<Body>();
    body.Object().SetPosition({0.1, 30});
    body.Object().Add<CircleCollider>();
    body.SetMass(4);
    body.SetGravityScale(0);
    BlastController::Spawn({0, 30}, 7, 600, 0.14);
    for (double time = 0; time < 0.4; time += length) RunFrame(length);
    speeds[length > 0.05] = body.Speed();
    body.Object().DestroyNow();
  }
  EXPECT_DOUBLE_EQ(speeds[0], speeds[1]);
  EXPECT_NEAR(speeds[0], 600 * 0.14 / 4, 3);
}

TEST_F(ProjectilesTest, BallsKillOnlyWhileTheyAreFast) {
  for (const char* ball : {"PlayerCannonBall", "PirateCannonBall", "StoneCannonBall"})
    for (const auto& [speed, kills] : {std::pair{17.0, false}, {30.0, true}}) {
      Target& enemy = Enemy({6, 20});
      const Ref<Projectile> shot = Fire(ball, {3, 20}, {speed, 0});
      Run(0.3);
      EXPECT_EQ(enemy.hits, kills) << ball << " " << speed;
      EXPECT_EQ(enemy.type, kills ? KillerType::CannonBall : KillerType::Regular);
      shot->Object().DestroyNow();
      enemy.Object().DestroyNow();
    }
}

// A grenade bounces off an enemy immediately. The hit must count, however close to the enemy the previous
// physics step ended.
TEST_F(ProjectilesTest, GrenadeHurtsAtAnySpeed) {
  for (const double speed : {20.0, 35.0, 52.0})
    for (int i = 0; i < 8; ++i) {
      Target& enemy = Enemy({6, 20});
      const Ref<Projectile> grenade = Fire("BasicGrenade", {2 + i / 8.0, 20}, {speed, 0});
      Run(0.3);
      EXPECT_EQ(enemy.hits, 1) << speed << " " << i;
      grenade->Object().DestroyNow();
      enemy.Object().DestroyNow();
    }
}

TEST_F(ProjectilesTest, ArmorStopsBallsBeforeTheyReachItsWearer) {
  for (const char* shot : {"PlayerCannonBall", "BasicGrenade"}) {
    Target& wearer = Enemy({6, 20});
    wearer.Object().Child(0)->tag = Tag();
    SceneObject& plate = SceneObject::Create("Plate", wearer.Object().Child(0));
    plate.SetLayer(Layer::enemy);
    plate.SetLocalPosition({-2, 0});
    plate.Add<BoxCollider>().SetSize({1, 4});
    plate.Add<Armour>();
    const Ref<Projectile> ball = Fire(shot, {0, 20}, {40, 0});
    Run(0.3);
    EXPECT_EQ(wearer.hits, 0) << shot;
    ball->Object().DestroyNow();
    wearer.Object().DestroyNow();
  }
}

TEST_F(ProjectilesTest, BallsThudOnThePostman) {
  Enter();
  Add<SoundManager>().Init();
  Fire("PlayerCannonBall", Player().Object().Position() + Vec2{0, 12}, {0, -40});
  bool thuds = false;
  for (int i = 0; i < 20; ++i) {
    Run(frame);
    for (const AudioSource* each : World::FindAll<AudioSource>())
      thuds |= each->clip.starts_with("Cannon_Enemy_Hit");
  }
  EXPECT_TRUE(thuds);
}

TEST_F(ProjectilesTest, PartyPopperDoesNotHurtThePostman) {
  Enter();
  Player().loadout->SetWeapons(
      {PlayerProgress::Instance()->weaponsManager.Find(&Weapon::weaponType, "MultiShotLauncher"_template)});
  // One shot flies past the postman's head, one into the ground before his feet.
  for (const Vec2 pull : {Vec2{5, 12}, {12, -4}}) {
    Run(0.5);
    Shoot(pull);
    Run(1);
    EXPECT_EQ(Player().healthPoints, Player().startingHp) << pull.x;
  }
}

// When a slow ball becomes fast again, the magnet's area must not count as a part of the ball.
TEST_F(ProjectilesTest, StarMagnetDoesNotEnlargeTheShotsHitbox) {
  for (const char* shot : {"StoneCannonBall", "BasicGrenade"}) {
    Target& bystander = Enemy({3.5, 20});
    const Ref<Projectile> ball = Fire(shot, {0, 30}, {});
    Assets::Instantiate("StarCollector"_template,
                        {.position = ball->Object().Position(), .parent = &ball->Object()});
    Run(0.1);
    ball->Get<Body>()->SetVelocity({0, -40});
    Run(0.5);
    EXPECT_EQ(bystander.hits, 0) << shot;
    ball->Object().DestroyNow();
    bystander.Object().DestroyNow();
  }
}

TEST_F(ProjectilesTest, SlowShotsAlsoCollectStars) {
  auto& progression = Add<LevelProgression>();
  for (const char* shot : {"StoneCannonBall", "PirateCannonBall", "BoneProjectile", "BasicGrenade"}) {
    progression.stars = 0;
    Assets::Instantiate("LevelStar"_template, {.position = Vec2{0, 20}, .parent = &level});
    Run(0.1);
    const Ref<Projectile> slow = Fire(shot, {-3, 20}, {15, 2});
    Run(0.3);
    EXPECT_EQ(progression.stars, 1) << shot;
    slow->Object().DestroyNow();
  }
}

TEST_F(ProjectilesTest, RestingBallNoLongerCountsAsFlying) {
  Post({0, 20}, Tags::Wood, Layer::Default, &level);
  const Ref<Projectile> ball = Fire("StoneCannonBall", {0, 23.2}, {});
  EXPECT_TRUE(Projectile::anyInFlight);
  Run(3);
  EXPECT_TRUE(ball);
  EXPECT_FALSE(Projectile::anyInFlight);
}

TEST_F(ProjectilesTest, BallThrownBackByAnEnemyRises) {
  Target& enemy = Enemy({6, 20});
  enemy.answer = HitResult::ThrownBack;
  const Ref<Projectile> ball = Fire("PlayerCannonBall", {0, 22}, {40, -10});
  for (int i = 0; i < 30 && enemy.hits == 0; ++i) RunFrame(frame);
  EXPECT_GT(ball->Get<Body>()->Velocity().y, 0);
}

TEST_F(ProjectilesTest, PirateCannonBallBreaksDevicesAndFliesOn) {
  Target& enemy = Enemy({20, 20});
  Assets::Instantiate("PowerTurret"_template, {.position = Vec2{6, 20}, .parent = &level});
  const Ref<Projectile> ball = Fire("PirateCannonBall", {0, 20.3}, {40, 0});
  ball->Get<Body>()->SetGravityScale(0);
  for (int i = 0; i < 60 && enemy.hits == 0; ++i) RunFrame(frame);
  EXPECT_EQ(enemy.hits, 1);
  EXPECT_LT(ball->Get<Body>()->Velocity().x, 0);
}

TEST_F(ProjectilesTest, PiercingRocketBreaksObjectsBehindButNotBeside) {
  Assets::Instantiate("MetalPlate"_template, {.position = Vec2{6, 20}, .parent = &level});
  const Ref<SceneObject> behind =
      Assets::Instantiate("WoodCrate"_template, {.position = Vec2{10, 20}, .parent = &level});
  const Ref<SceneObject> beside =
      Assets::Instantiate("WoodCrate"_template, {.position = Vec2{6, 25}, .parent = &level});
  Fire("Piercing_Rocket", {0, 20}, {40, 0});
  Run(0.25);
  EXPECT_FALSE(behind && behind->ActiveSelf());
  EXPECT_TRUE(beside && beside->ActiveSelf());
}

TEST_F(ProjectilesTest, SlowShotsDoNotAffectDevices) {
  for (const auto& [ball, device] : {std::pair{"BasicGrenade", "PowerTurret"},
                                     {"BasicGrenade", "PowerGenerator"},
                                     {"BasicGrenade", "PowerButton"},
                                     {"StoneCannonBall", "PowerButton"},
                                     {"StoneCannonBall", "ShieldGenerator"}})
    for (const bool isFast : {false, true}) {
      SceneObject& thing =
          *Assets::Instantiate(std::string(device), {.position = Vec2{0, 40}, .parent = &level});
      Run(0.1);
      for (Body* each : thing.GetAllInChildren<Body>()) each->SetKind(BodyType::Static);
      const auto solid = [&] {
        for (const Collider* each : thing.GetAllInChildren<Collider>())
          if (!each->IsTrigger() && each->Enabled()) return each;
        return static_cast<const Collider*>(nullptr);
      };
      const Rect box = solid()->Bounds();
      int pushes = 0;
      if (auto* button = thing.Get<DeviceButton>()) button->activated.Add(&thing, [&] { ++pushes; });
      const Ref<SceneObject> whole = thing;
      const double speed = isFast ? 30 : 4;
      const Ref<Projectile> shot = Fire(ball, {box.min.x - 2, box.Center().y}, {speed, 0});
      shot->Get<Body>()->SetGravityScale(0);
      Run(0.8);
      const bool hasFelt = pushes > 0 || !whole || !whole->ActiveSelf() || !solid();
      const bool isGrenade = ball == std::string("BasicGrenade"),
                 isButton = device == std::string("PowerButton");
      EXPECT_EQ(hasFelt, isFast && (!isGrenade || isButton)) << ball << " " << device << " " << speed;
      if (shot) shot->Object().DestroyNow();
      if (whole) whole->DestroyNow();
    }
}

TEST_F(ProjectilesTest, EvenASmallBulletPushesAButton) {
  auto& button = *Assets::Instantiate("PowerButton"_template, {.position = Vec2{0, 40}, .parent = &level})
                      ->Get<DeviceButton>();
  Run(0.1);
  int pushes = 0;
  button.activated.Add(&button, [&] { ++pushes; });
  Fire("BountyBullet", {-4, 40.6}, {40, 0});
  Run(0.2);
  EXPECT_EQ(pushes, 1);
}

TEST_F(ProjectilesTest, ShotThatLeavesThePlayAreaEndsExactlyOnce) {
  for (const char* shot : {"RegularRocket", "PlayerCannonBall", "BasicGrenade"}) {
    ended = 0;
    const Ref<Projectile> lost = Fire(shot, {0, 178}, {0, 50});
    Run(0.2);
    EXPECT_FALSE(lost) << shot;
    EXPECT_EQ(ended, 1) << shot;
  }
}

TEST_F(ProjectilesTest, ExplodingShotsScatterFragments) {
  const struct {
    const char *shot, *fragment;
    int count;
  } cases[] = {{"ClusterGrenade", "Cluster_Fragment(Clone)", 5},
               {"NecromancerGrenade", "BoneProjectile(Clone)", 12},
               {"ZodoziGrenade", "ZodoziShuriken(Clone)", 5},
               {"VolcanicFireball", "VolcanicShard(Clone)", 4},
               {"FlailGunProjectile", "FlailGunJump(Clone)", 1}};
  for (const auto& each : cases) {
    Projectile& shot = Fire(each.shot, {0, 30}, {});
    static_cast<ExplosiveProjectile&>(shot).Explode(nullptr);
    EXPECT_EQ(Count(each.fragment), each.count) << each.shot;
  }
}

TEST_F(ProjectilesTest, NapalmBombOpensInTheAirAndItsDropsBurn) {
  SceneObject& plank =
      *Assets::Instantiate("WoodPlank"_template, {.position = Vec2{0, -9.5}, .parent = &level});
  Fire("NapalmBomb", {0, 0}, {});
  Run(0.18);
  EXPECT_EQ(ended, 0);
  Run(0.44);
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(Count("NapalmDrop(Clone)"), 3);
  Run(2);
  EXPECT_TRUE(plank.Get<WoodBarricade>()->IsBurning());
  EXPECT_TRUE(IsEarthAt({0, -11}));
}

TEST_F(ProjectilesTest, PlasmaBallHitsEachEnemyItPassesOnce) {
  Target &first = Enemy({8, -8}), &second = Enemy({16, -8});
  for (Target* each : {&first, &second}) each->CenterOfBody = *each->Object().Child(0);
  const Ref<Projectile> ball = Fire("DoomProjectile", {0, -3.4}, {40, 2});
  Run(0.16);
  EXPECT_EQ(first.hits, 0);  // the hit counts later, because the ball might still explode at this enemy
  Run(0.3);
  EXPECT_TRUE(ball);
  EXPECT_EQ(first.hits, 1);
  EXPECT_EQ(second.hits, 1);
}

TEST_F(ProjectilesTest, PotOfAnEnemySwallowsShotsBeforeTheyExplode) {
  for (const char* shot : {"RegularRocket", "PlayerCannonBall", "BasicGrenade", "BountyBullet"}) {
    Target &cook = Enemy({12, -8}), &guest = Enemy({14, -8});
    SceneObject& pot = SceneObject::Create("Pot", &cook.Object());
    pot.SetLayer(Layer::enemy);
    pot.SetPosition({10, -8});
    pot.Add<BoxCollider>().SetSize({1, 4});
    pot.Add<ProjectileDestroyer>();
    const Ref<Projectile> swallowed = Fire(shot, {0, -8}, {50, 1});
    Run(1);
    EXPECT_FALSE(swallowed) << shot;
    EXPECT_EQ(cook.hits, 1) << shot;
    EXPECT_EQ(guest.hits, 0) << shot;
    EXPECT_TRUE(IsEarthAt({10, -10.5})) << shot;
    for (Target* each : {&cook, &guest}) each->Object().DestroyNow();
  }
}

TEST_F(ProjectilesTest, ThrowingStarsExplodeTogether) {
  static_cast<ExplosiveProjectile&>(Fire("ZodoziGrenade", {0, -6}, {})).Explode(nullptr);
  const auto all = [] { return Count("ZodoziShuriken(Clone)"); };
  double longest = 6;
  for (; longest > 0 && all() == 5; longest -= frame) RunFrame(frame);
  const int left = all();
  EXPECT_EQ(left, 4);
  Run(0.5);  // the stars explode one after the other, even if the ground below them breaks
  EXPECT_EQ(all(), 0);
}

// The postman stands about 40 units away, and fragments hurt him, too.
TEST_F(ProjectilesTest, FragmentsDoNotFlyBackToThePostman) {
  for (const char* bomb : {"ZodoziGrenade", "ClusterGrenade"})
    for (int burst = 0; burst < 20; ++burst) {
      static_cast<ExplosiveProjectile&>(Fire(bomb, {0, -8}, {})).Explode(nullptr);
      double farthest = 0;
      for (int i = 0; i < 200; ++i) {
        RunFrame(frame);
        for (const Projectile* each : World::FindAll<Projectile>())
          farthest = std::max(farthest, std::abs(each->Object().Position().x));
      }
      EXPECT_LT(farthest, 33) << bomb;
    }
}

TEST_F(ProjectilesTest, BombsNeitherBounceNorRollBackFar) {
  Post({40, -8}, Tags::Stone, Layer::Default, &level);
  SceneObject& slope = Post({-20, -8}, Tags::Stone, Layer::Default, &level);
  slope.Get<BoxCollider>()->SetSize({10, 1});
  slope.SetAngle(40);
  struct {
    Vec2 from, velocity;
  } constexpr shots[] = {{{0, -8}, {35, 8}}, {{-18, 0}, {0, -10}}};  // to the wall, onto the slope
  for (const auto& [from, velocity] : shots)
    for (const char* bomb : {"BouncingGrenade", "MagicFireball", "BasicGrenade"}) {
      double farthest = from.x, last = from.x;
      for (const Ref<Projectile> shot = Fire(bomb, from, velocity); shot; RunFrame(frame)) {
        last = shot->Object().Position().x;
        farthest = std::max(farthest, last);
      }
      EXPECT_GT(last, farthest - 8) << bomb << " from " << from.x;
    }
}

// Pieces of a shot that fly back may hurt him, but he must neither die nor topple into their craters.
TEST_F(ProjectilesTest, PostmanSurvivesHisShotsAtANearWall) {
  Enter();
  holder->UnfreezeRotation();  // as in all stages but the first
  const Vec2 feet = holder->Object().Position();
  Post(feet + Vec2{8, 5}, Tags::Stone, Layer::Default, &level).Get<BoxCollider>()->SetSize({2, 12});
  for (const char* shot : {"BasicGrenade", "BouncingGrenade", "MagicFireball", "ClusterGrenade",
                           "ZodoziGrenade", "VolcanicFireball", "OnePunchGun_Projectile"}) {
    Fire(shot, feet + Vec2{3, 4}, {30, 5});
    Run(7);
    ASSERT_FALSE(Player().isDead) << shot;
    Player().Heal();
    Terrain::ApplyStamp(StampShape(), feet, {60, 60}, 0, StampMode::Heal, Layer::allGround);
  }
}

TEST_F(ProjectilesTest, LostThrowingStarDoesNotDelayTheOthers) {
  static_cast<ExplosiveProjectile&>(Fire("ZodoziGrenade", {0, -6}, {})).Explode(nullptr);
  World::FindObject("ZodoziShuriken(Clone)")->DestroyNow();
  Run(7);
  EXPECT_EQ(Count("ZodoziShuriken(Clone)"), 0);
}

TEST_F(ProjectilesTest, BulletPassesThroughEnemiesAndRicochetsThreeTimes) {
  Enter();
  camera->Object().Add<CameraController>();
  int alerts = 0;
  LevelEvents::attackedCastleEvent.Add(&level, [&] { ++alerts; });
  for (const double x : {-5.0, 5.0}) Post({x, 20}, Tag(), Layer::Default, &level);
  Target& enemy = Enemy({0, 20});
  enemy.answer = HitResult::FliesOn;
  const Ref<Projectile> bullet = Fire("BountyBullet", {-3, 20}, {40, 0});
  bullet->Get<Body>()->SetGravityScale(0);
  Run(0.6);
  EXPECT_TRUE(bullet);
  Run(0.4);
  EXPECT_FALSE(bullet);
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(enemy.hits, 1);
  EXPECT_EQ(alerts, 4);  // one for the hit, and one for each ricochet
}

TEST_F(ProjectilesTest, HangingAndIronObjectsDeflectBullets) {
  Assets::Instantiate("Chain"_template, {.position = Vec2{0, 40}, .parent = &level});
  Assets::Instantiate("Lantern"_template, {.position = Vec2{0, 70}, .parent = &level});
  SceneObject& ball = *Assets::Instantiate("EnemyCannonBall"_template, {.position = Vec2{20, 50}});
  ball.SetActive(true);
  ball.Get<EnemyShot>()->Launch({-25, 0});
  ball.Get<Body>()->SetGravityScale(0);
  for (const double height : {38.5, 32.0, 50.0, 68.4}) {  // chain link, wrecking ball, enemy's ball, lantern
    const Ref<Projectile> bullet = Fire("BountyBullet", {-8, height}, {40, 0});
    bullet->Get<Body>()->SetGravityScale(0);
    Run(0.4);
    ASSERT_TRUE(bullet) << height;
    EXPECT_LT(bullet->Get<Body>()->Velocity().x, 0) << height;
    bullet->Object().DestroyNow();
  }
}

TEST_F(ProjectilesTest, ACannonBallDoesNotCarryAChainAlong) {
  SceneObject& chain = *Assets::Instantiate("Chain"_template, {.position = Vec2{0, 40}, .parent = &level});
  const Ref<Projectile> ball = Fire("StoneCannonBall", {-8, 38.5}, {40, 0});
  ball->Get<Body>()->SetGravityScale(0);
  const double mass = ball->Get<Body>()->Mass();
  double farthest = 0;
  for (int i = 0; i < 10; ++i) {
    Run(0.1);
    for (const HingeJoint* each : chain.GetAllInChildren<HingeJoint>())
      farthest = std::max(farthest, each->Object().Position().x);
  }
  EXPECT_LT(farthest, 1);
  EXPECT_EQ(ball->Get<Body>()->Mass(), mass);
}

TEST_F(ProjectilesTest, BarrelDeflectsABulletBeforeItExplodes) {
  const Ref<SceneObject> barrel =
      Assets::Instantiate("ExplosiveBarrel"_template, {.position = Vec2{0, -10}, .parent = &level});
  const Ref<Projectile> bullet = Fire("BountyBullet", {-3, -9}, {40, -9});
  Run(0.3);
  ASSERT_TRUE(bullet);
  EXPECT_LT(bullet->Get<Body>()->Velocity().x, 0);
  EXPECT_TRUE(barrel->ActiveSelf());
  Run(1.5);
  EXPECT_FALSE(barrel && barrel->ActiveSelf());
}

TEST_F(ProjectilesTest, DiggingRocketTunnelsThroughTheEarth) {
  const Ref<Projectile> drill = Fire("DiggingRocket", {-6, -8}, {20, -8});
  Run(1.5);
  ASSERT_TRUE(drill);
  const Vec2 deep = drill->Object().Position();
  EXPECT_LT(deep.y, -12);
  EXPECT_FALSE(IsEarthAt(deep));
  Run(4);
  EXPECT_FALSE(drill);
}

TEST_F(ProjectilesTest, DiggingRocketExplodesAtUndergroundRock) {
  Post({4, -14}, Tags::Ground, Layer::Ground, &level).Get<BoxCollider>()->SetSize({2, 8});
  const Ref<Projectile> drill = Fire("DiggingRocket", {-6, -8}, {20, -8});
  double farthest = 0;
  for (int i = 0; i < 30 && drill; ++i) {
    farthest = std::max(farthest, drill->Object().Position().x);
    Run(0.1);
  }
  EXPECT_EQ(ended, 1);
  EXPECT_LT(farthest, 4);
}

TEST_F(ProjectilesTest, DiggingShotsExplodeIfTheyTouchATargetTogetherWithTheGround) {
  double x = 4;
  for (const char* shot : {"DiggingRocket", "BunkerBomb"}) {
    const Target& enemy = Enemy({x, -8});
    ended = 0;
    Fire(shot, {x - 1.54, -8.96}, {30, -30});
    Run(0.2);
    EXPECT_EQ(ended, 1) << shot;
    EXPECT_EQ(enemy.hits, 1) << shot;
    x += 20;  // away from the crater
  }
}

TEST_F(ProjectilesTest, BunkerBombsAndMeteorsPenetrateRoofs) {
  for (const char* bomb : {"BunkerBomb", "Meteor"}) {
    const Ref<SceneObject> roof =
        Assets::Instantiate("WoodPlank"_template, {.position = Vec2{30, 0}, .parent = &level});
    ended = 0;
    const Ref<Projectile> falling = Fire(bomb, {30, 4}, {0, -20});
    Run(0.4);
    EXPECT_FALSE(roof && roof->ActiveSelf()) << bomb;
    EXPECT_TRUE(falling) << bomb;
    Run(4);
    EXPECT_EQ(ended, 1) << bomb;
    EXPECT_FALSE(IsEarthAt({30, -13})) << bomb;
  }
}

TEST_F(ProjectilesTest, BunkerBombsLoseNoDurabilityOnRubble) {
  Assets::Instantiate("StoneColumn"_template, {.position = Vec2{30, -7}, .parent = &level})
      ->Get<Explodable>()
      ->Explode(false, ScorchType::Smoke, false, false);
  const Ref<BunkerBomb> bomb = static_cast<BunkerBomb&>(Fire("BunkerBomb", {30, 4}, {0, -20}));
  const double initial = bomb->diggingDurability;
  Run(0.5);  // the bomb is still above the ground
  ASSERT_TRUE(bomb);
  EXPECT_EQ(bomb->diggingDurability, initial);
}

TEST_F(ProjectilesTest, NukePenetratesRoofsAndLavaAndDigsBelowThem) {
  Assets::Instantiate("WoodPlank"_template, {.position = Vec2{0, 0}, .parent = &level});
  Assets::Instantiate("Lava"_template, {.position = Vec2{0, -4}, .parent = &level});
  Fire("NukeSkillBomb", {0, 10}, {0, -20});
  Run(2);
  EXPECT_EQ(ended, 1);
  EXPECT_FALSE(IsEarthAt({0, -11}));
}

TEST_F(ProjectilesTest, NukesFillTheViewWithLightForAMoment) {
  const auto isBright = [] {
    return std::ranges::any_of(World::FindAll<SpriteRenderer>(), [](const SpriteRenderer* each) {
      return each->sprite == Sprites::Find("effects/special/light") && each->color.a > 0.9;
    });
  };
  for (const char* bomb : {"NukeSkillBomb", "Mini_Nuke"}) {
    static_cast<ExplosiveProjectile&>(Fire(bomb, {0, -5}, {})).Explode(nullptr);
    Run(0.3);
    EXPECT_TRUE(isBright()) << bomb;
    Run(2);
    EXPECT_FALSE(isBright()) << bomb;
  }
}

TEST_F(ProjectilesTest, PoisonCloudIsLocalAndNukeReachesTheWholeStage) {
  Target &near = Enemy({4, -8}), &far = Enemy({18, -8}), &beyond = Enemy({40, -8});
  static_cast<ExplosiveProjectile&>(Fire("PoisonRocket", {0, -7}, {})).Explode(nullptr);
  Run(2.2);
  EXPECT_TRUE(near.isPoisoned);
  EXPECT_FALSE(far.isPoisoned);
  Fire("Mini_Nuke", {0, -5}, {0, -20});
  Run(1);
  EXPECT_EQ(far.type, KillerType::Nuke);
  EXPECT_EQ(beyond.hits, 0);
}

TEST_F(ProjectilesTest, PoisonCloudIsHarmlessInTheNextStage) {
  auto& course = Add<LevelProgression>();
  course._stages = {{}, {}};
  const Target& near = Enemy({4, -8});
  const auto burst = [this] {
    static_cast<ExplosiveProjectile&>(Fire("PoisonRocket", {0, -7}, {})).Explode(nullptr);
  };
  burst();
  course.PassStage(1);
  burst();  // a second rocket that was still in flight
  Run(2.2);
  EXPECT_FALSE(near.isPoisoned);
}

TEST_F(ProjectilesTest, TapSetsOffShotsThatWaitForIt) {
  Enter();
  const auto tap = [&] {  // a tap whose finger slips
    Press({0, 5});
    Pull({-12, 0});
    Release({-12, 0});
  };
  const Ref<Projectile> rocket = Fire("ControllableRocket", {-10, 10}, {30, 10});
  tap();  // too early to count
  Run(0.3);
  EXPECT_FALSE(ShootingManager::CanShoot());
  {
    const ScopedHold pause = Time::Stop();
    Run(0.1);
  }
  Run(0.2);
  tap();  // the second tap of a double tap that ended the pause
  EXPECT_FALSE(ShootingManager::CanShoot());
  Run(0.3);
  EXPECT_GT(rocket->Get<Body>()->Velocity().x, 20);
  const double here = rocket->Object().Position().x;
  tap();
  EXPECT_TRUE(ShootingManager::CanShoot());
  Vec2 last;
  for (int i = 0; i < 100 && rocket; ++i) {
    last = rocket->Object().Position();
    RunFrame(frame);
  }
  EXPECT_LT(last.y, -5);
  EXPECT_NEAR(last.x, here, 2);

  const Ref<Projectile> ball = Fire("QueenCannonBall", {-10, 10}, {20, 10});
  Run(0.3);
  tap();
  EXPECT_FALSE(ball);
  EXPECT_TRUE(ShootingManager::CanShoot());
  Run(0.5);
  EXPECT_EQ(Count("RegularRocket(Clone)"), 0);

  const Ref<Projectile> left = Fire("QueenCannonBall", {0, -8}, {});
  Run(0.3);
  LevelEvents::stagePassed.Raise();
  EXPECT_TRUE(ShootingManager::CanShoot());
  tap();  // starts aiming the next shot
  EXPECT_TRUE(left);
  EXPECT_EQ(Count("RegularRocket(Clone)"), 1);
}

TEST_F(ProjectilesTest, WeaponTrialPausesAfterTheFirstShotUntilThePlayerTaps) {
  Add<LevelProgression>().IsInitialized = true;
  PlayedLevel::Begin(PlayedLevel::Trial(&PlayerProgress::Instance()->weaponsManager.Items.front()));
  Enter();
  Fire("ControllableRocket", {-10, 10}, {20, 20});
  for (const bool stops : {false, true}) {
    Run(0.7);
    EXPECT_EQ(Time::IsStopped(), stops);
    Press({0, 5});  // the first tap is ignored
    Release({0, 5});
  }
  EXPECT_FALSE(Time::IsStopped());
  EXPECT_TRUE(ShootingManager::CanShoot());
  Fire("ControllableRocket", {-10, 10}, {20, 20});
  Run(1.5);
  EXPECT_FALSE(Time::IsStopped());  // time only stops for the first shot of a trial
}

TEST_F(ProjectilesTest, AGrenadeWaitsForItsFuse) {
  Fire("BasicGrenade", {0, -8}, {8, 3});
  Run(2.9);
  EXPECT_EQ(ended, 0);
  Run(0.2);
  EXPECT_EQ(ended, 1);
}

TEST_F(ProjectilesTest, GrenadeThatGrazesABarrelExplodesWithIt) {
  for (const double height : {0.0, 1.2}) {
    ended = 0;
    const Ref<SceneObject> barrel = Assets::Instantiate(
        "ExplosiveBarrel"_template, {.position = Vec2{40 * height, 20}, .parent = &level});
    barrel->Get<Body>()->SetKind(BodyType::Static);
    const Vec2 middle = barrel->Get<Collider>()->Bounds().Center();
    Fire("BasicGrenade", middle + Vec2{-5, -height}, {25, 0}).Get<Body>()->SetGravityScale(0);
    Run(0.2);
    EXPECT_FALSE(barrel && barrel->ActiveSelf()) << height;
    EXPECT_EQ(ended, 1) << height;
  }
}

TEST_F(ProjectilesTest, RestingBombDoesNotExceedItsNumberOfExplosions) {
  auto& bomb = static_cast<BouncingGrenadeController&>(Fire("BouncingGrenade", {0, 20}, {}));
  bomb.bounceAmount = 3;
  bomb.Get<Body>()->SetGravityScale(0);
  int most = 0;
  for (int i = 0; i < 30; ++i) {
    RunFrame(0.1);  // several physics steps in one frame
    most = std::max(most, Count("RegularExplosion(Clone)"));
  }
  EXPECT_EQ(most, 3);
  EXPECT_EQ(ended, 1);
}

TEST_F(ProjectilesTest, FireballThatIsShotDownEndsWithItsFinalExplosion) {
  Fire("MagicFireball", {0, 30}, {}).ShootDown();
  EXPECT_EQ(Count("MagicExplosionFinal(Clone)"), 1);
}

TEST_F(ProjectilesTest, ABoostedShotReachesFurther) {
  Target& enemy = Enemy({24, -8});
  for (const bool isBoosted : {false, true}) {
    const ScopedHold boost = isBoosted ? Projectile::isBoosted.Acquire() : ScopedHold();
    Fire("Mini_Nuke", {0, -5}, {0, -20});
    Run(1.5);
    EXPECT_EQ(enemy.hits, isBoosted);
  }

  const auto reach = [&] {
    Projectile& bomb = Fire("BouncingGrenade", {0, 20}, {});
    return static_cast<BouncingGrenadeController&>(bomb).killerRadius;
  };
  const double usual = reach();
  const ScopedHold boost = Projectile::isBoosted.Acquire();
  EXPECT_GT(reach(), usual);
  EXPECT_EQ(static_cast<BountyBullet&>(Fire("BountyBullet", {0, 20}, {})).RicochetCount, 4);
}

TEST_F(ProjectilesTest, InflatedFishHurtsABossOnce) {
  Enter();
  Target& boss = Enemy({0, 12});
  const Ref<Projectile> fish = Fire("PufferFish", {-4, 12}, {8, 0});
  fish->Get<Body>()->SetGravityScale(0);
  Run(0.25);
  Press({0, 5});
  Release({0, 5});
  for (int i = 0; i < 8; ++i) {  // the fish hits the boss again and again
    fish->Get<Body>()->SetVelocity({25, 0});
    Run(0.3);
  }
  EXPECT_EQ(boss.hits, 1);
  EXPECT_LT(Distance(boss.from, boss.Object().Position()), 1)
      << "the hit must come from where the fish touches the boss, since weak spots depend on it";
}

TEST_F(ProjectilesTest, SlowInflatedFishDoesNotHurtThePostman) {
  Enter();
  const Ref<Projectile> fish = Fire("PufferFish", holder->Object().Position() + Vec2{7, 3}, {});
  fish->Get<Body>()->SetGravityScale(0);
  Run(0.3);
  Press({0, 5});
  Release({0, 5});
  for (int i = 0; i < 100; ++i) {
    fish->Get<Body>()->SetVelocity({-3, 0});
    RunFrame(frame);
  }
  EXPECT_EQ(Player().healthPoints, Player().startingHp);
}

TEST_F(ProjectilesTest, EnemyFireballsCollideWithShots) {
  Enter();
  for (const bool isInflated : {false, true}) {
    ended = 0;
    const Ref<Projectile> fish = Fire("PufferFish", {0, 20}, {});
    fish->Get<Body>()->SetGravityScale(0);
    Run(0.25);
    if (isInflated) {
      Press({0, 5});
      Release({0, 5});
    }
    SceneObject& fire = *Assets::Instantiate("EnemyFireball"_template, {.position = Vec2{6, 20}});
    fire.SetActive(true);
    fire.Get<EnemyFireball>()->Launch({-30, 0});
    Run(0.5);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(fish != nullptr, isInflated);  // an inflated fish only loses its air
    EXPECT_TRUE(ShootingManager::CanShoot());
    if (fish) fish->Object().DestroyNow();
  }
}

// Some shots have a larger hitbox for figures than for objects. Fireballs must hit these shots, too, but
// never the shots of skills.
TEST_F(ProjectilesTest, EnemyFireballsShootDownShotsOfAllWeapons) {
  for (const auto& [shot, isShotDown] : {std::pair{"RegularRocket", true},
                                         {"BasicGrenade", true},
                                         {"StoneCannonBall", true},
                                         {"Meteor", false}}) {
    const Ref<Projectile> flying = Fire(shot, {0, 20}, {10, 4});
    SceneObject& fire = *Assets::Instantiate("EnemyFireball"_template, {.position = Vec2{6, 20}});
    fire.SetActive(true);
    fire.Get<EnemyFireball>()->Launch({-30, 0});
    Run(0.2);
    EXPECT_EQ(!flying, isShotDown) << shot;
    Run(1);
  }
}

TEST_F(ProjectilesTest, LaserBeamDestroysEnemyFireballs) {
  Enter();
  Player().loadout->SetWeapons(
      {PlayerProgress::Instance()->weaponsManager.Find(&Weapon::weaponType, "BigLaserGun"_template)});
  const Vec2 muzzle = Player().loadout->HeldWeapon()->GetShootingPoint()->Position();
  const Ref<SceneObject> fire =
      Assets::Instantiate("EnemyFireball"_template, {.position = muzzle + Vec2{20, 0}});
  fire->SetActive(true);
  fire->Get<Body>()->SetGravityScale(0);
  Shoot({14, 0});
  Run(0.3);
  EXPECT_FALSE(fire);
}

TEST_F(ProjectilesTest, EnemyFireballPushesASaw) {
  Enter();
  Body& saw = *Assets::Instantiate("Saw1"_template, {.position = Vec2{0, 20}})->Get<Body>();
  saw.SetGravityScale(0);
  SceneObject& fire = *Assets::Instantiate("EnemyFireball"_template, {.position = Vec2{8, 20}});
  fire.SetActive(true);
  fire.Get<EnemyFireball>()->Launch({-30, 0});
  Run(0.5);
  EXPECT_LT(saw.Velocity().x, -3);
}

TEST_F(ProjectilesTest, BulletSwallowedByAJellyStaysVisible) {
  for (const char* bullet : {"MiniGun_Bullet", "BountyBullet"}) {
    Target& jelly = Enemy({6, 20});
    jelly.answer = HitResult::Swallowed;
    ended = 0;
    Fire(bullet, {0, 20}, {40, 0});
    Run(0.3);
    EXPECT_EQ(ended, 1) << bullet;
    EXPECT_TRUE(jelly.Object().Find("Post/Picture")) << bullet;
    EXPECT_EQ(Count("MinigunBulletExplosion(Clone)"), 0);
    jelly.Object().DestroyNow();
  }
}

TEST_F(ProjectilesTest, ArrowsAndBladesStickUntilTheirGroundIsGone) {
  for (const std::string weapon : {"Arrow", "ThrownAxe"}) {
    SceneObject& object = *Assets::Instantiate(weapon, {.position = Vec2{0, 0}});
    object.SetActive(true);
    if (auto* arrow = object.Get<ArrowController>())
      arrow->Launch({-50, -50});
    else
      object.Get<SwordController>()->Launch({20, -20});
    Run(2);
    const Vec2 stuck = object.Position();
    Run(1);
    EXPECT_EQ(object.Position(), stuck) << weapon;
    ended = 0;
    Fire("RegularRocket", stuck - Vec2{6, 0}, {60, 0});
    Run(0.16);
    EXPECT_EQ(ended, 0) << weapon << " must not stop a rocket";
    Fire("RegularRocket", {stuck.x + 1.5, -8}, {0, -30});  // lands beside the arrow or axe
    Run(1);
    EXPECT_LT(object.Position().y, stuck.y - 1) << weapon;
  }
}

// The crater that detaches the earth may be far away from the arrow.
TEST_F(ProjectilesTest, FallingEarthCarriesStuckArrowsAlong) {
  SceneObject& arrow = *Assets::Instantiate("Arrow"_template, {.position = Vec2{20, 0}});
  arrow.SetActive(true);
  arrow.Get<ArrowController>()->Launch({-50, -50});
  Run(2);
  const Vec2 stuck = arrow.Position();
  const auto dig = [&](Vec2 from) {
    Terrain::ApplyStamp({}, stuck + from, {8, 8}, 0, StampMode::Cut, Layer::allGround);
  };
  for (double x = -9; x <= 9; ++x) dig({x, -7});
  for (double y = -7; y <= 1; ++y) dig({-9, y});
  Run(1);
  EXPECT_EQ(arrow.Position(), stuck);
  for (double y = -7; y <= 1; ++y) dig({9, y});
  Run(1);
  EXPECT_LT(arrow.Position().y, stuck.y - 1);
}

TEST_F(ProjectilesTest, AnchorStaysWhereItLandsForAWhile) {
  const Ref<SceneObject> anchor = Assets::Instantiate("ThrownAnchor"_template, {.position = Vec2{0, 0}});
  anchor->SetActive(true);
  anchor->Get<EnemyShot>()->Launch({-20, 5});
  Run(2);
  ASSERT_TRUE(anchor);
  const Vec2 stuck = anchor->Position();
  EXPECT_NEAR(stuck.y, -9, 1);
  Run(2);
  EXPECT_EQ(anchor->Position(), stuck);
  Run(4);
  EXPECT_FALSE(anchor);
}

TEST_F(ProjectilesTest, OldestEnemyShotsAreRemovedFirst) {
  const struct {
    std::string shot;
    int most;
  } all[] = {{"Arrow", 10}, {"EnemyCannonBall", 20}};
  for (const auto& [shot, most] : all) {
    std::vector<Ref<SceneObject>> shots;
    for (int i = 0; i < most + 2; ++i) {
      shots.push_back(*Assets::Instantiate(shot, {.position = Vec2{2.0 * i, 0}}));
      shots.back()->SetActive(true);
      shots.back()->Get<EnemyShot>()->Launch({0, -50});
      Run(1);
    }
    for (int i = 0; i < most + 2; ++i) EXPECT_EQ(shots[i] != nullptr, i >= 2) << shot << " " << i;
  }
}

TEST_F(ProjectilesTest, EnemyShotsOutsideTheLevelAreRemoved) {
  Assets::Instantiate("ObjectDestroyer"_template, {.position = Vec2{0, -40}});
  for (const std::string shot : {"EnemyCannonBall", "EnemyFireball"}) {
    const Ref<SceneObject> object = Assets::Instantiate(shot, {.position = Vec2{0, -20}});
    object->SetActive(true);
    object->Get<EnemyShot>()->Launch({0, -20});
    Run(2);
    EXPECT_FALSE(object) << shot;
  }
}

// The bullet passes through several of the postman's limbs.
TEST_F(ProjectilesTest, AShotHurtsThePostmanOnce) {
  PlayedLevel::Begin({.kind = PlayedLevel::Kind::Tower});  // in the tower, bullets pass through the postman
  Enter();
  const Vec2 chest = holder->Object().Position() + Vec2{0, 3};
  Fire("BountyBullet", chest + Vec2{4, 0}, {-40, 0});
  Run(0.3);
  EXPECT_EQ(Player().healthPoints, 40);

  SceneObject& ball = *Assets::Instantiate("EnemyCannonBall"_template);
  ball.SetActive(true);
  ball.Get<EnemyShot>()->damage = 15;
  for (int i = 0; i < 2; ++i) {  // as if something threw the ball back at the postman
    ball.SetPosition(chest + Vec2{6, 0});
    ball.Get<EnemyShot>()->Launch({-40, 0});
    Run(0.3);
    EXPECT_EQ(Player().healthPoints, 25);
  }
}

TEST_F(ProjectilesTest, ArrowsAndBladesHurtThePlayerAndStayOnHim) {
  Enter();
  const Vec2 chest = holder->Object().Position() + Vec2{0, 3};
  SceneObject& arrow = *Assets::Instantiate("Arrow"_template, {.position = chest + Vec2{6, 0}});
  arrow.SetActive(true);
  arrow.Get<ArrowController>()->damage = 7;
  arrow.Get<ArrowController>()->Launch({-100, 0});
  Run(0.5);
  EXPECT_EQ(Player().healthPoints, 93);
  EXPECT_TRUE(arrow.IsSelfOrDescendantOf(Player().Object()));

  SceneObject& axe = *Assets::Instantiate("ThrownAxe"_template, {.position = chest + Vec2{8, 0}});
  axe.SetActive(true);
  axe.Get<SwordController>()->damage = 20;
  axe.Get<SwordController>()->Launch({-40, 0});
  Run(0.5);
  EXPECT_LE(Player().healthPoints, 73);
  EXPECT_TRUE(axe.IsSelfOrDescendantOf(Player().Object()));
}

}  // namespace quill

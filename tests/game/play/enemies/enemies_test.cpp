#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/audio/audio_source.h"
#include "engine/data/random.h"
#include "engine/frame.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/physics/physics.h"
#include "engine/render/line_renderer.h"
#include "engine/render/particle_system.h"
#include "engine/render/sorting_group.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "game/base/coroutines_manager.h"
#include "game/base/layer.h"
#include "game/base/physics2d.h"
#include "game/base/tags.h"
#include "game/play/devices/ropes/air_balloon.h"
#include "game/play/devices/traps/striking_trap.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/enemy_shield.h"
#include "game/play/enemies/lob_aim.h"
#include "game/play/enemies/roles.h"
#include "game/play/enemies/shield_generator.h"
#include "game/play/enemies/soldier.h"
#include "game/play/enemies/wounds.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/hits/explosion.h"
#include "game/play/hits/killer_radius.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/shots/enemy/arrow_controller.h"
#include "game/play/shots/enemy/enemy_fireball.h"
#include "game/play/shots/projectile.h"
#include "game/play/structures/wood_barricade.h"
#include "game/play/view/crowd.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

// Provides a level in which the postman is ready. Each test adds its enemies.
class EnemiesTest : public PlayerTest {
 protected:
  EnemiesTest() {
    Enter();
    Random::Seed(11);  // many results here depend on random numbers
    Add<SoundManager>();
    Add<CoroutinesManager>();
    level = &Add<LevelProgression>();
    level->IsInitialized = true;
  }

  EnemyController& Put(const std::string& kind, Vec2 feet) {
    SceneObject& object = *Assets::Instantiate(kind, {.position = feet});
    auto& enemy = *object.Get<EnemyController>();
    enemy.enemyDied.Add(this->level, [this, &enemy] {
      EXPECT_TRUE(enemy.isDead);
      ++deaths;
    });
    Run(1);
    return enemy;
  }
  void Attack() { LevelEvents::attackedCastleEvent.Raise(); }

  static SceneObject& Floor(Vec2 middle, double width, Tag tag = Tags::Wood) {
    SceneObject& floor = SceneObject::Create("Floor");
    floor.tag = tag;
    floor.SetPosition(middle);
    floor.Add<BoxCollider>().SetSize({width, 1});
    return floor;
  }

  LevelProgression* level;
  int deaths = 0;
};

TEST_F(EnemiesTest, ShootersMissAFewTimesBeforeTheyHit) {
  Floor({13, 4.5}, 8);
  for (const char* kind : {"Archer", "Cannoneer", "PirateCannoneer"}) {
    SCOPED_TRACE(kind);
    const int health = Player().healthPoints;
    auto& shooter = Put(kind, {13, 5});
    Attack();
    int missed = 0;
    while (Player().healthPoints == health && missed < 10) {
      const std::size_t before = World::FindAll<EnemyShot>().size();
      for (int i = 0; i < 100 && World::FindAll<EnemyShot>().size() == before; ++i) Run(0.1);
      Run(3);
      missed += Player().healthPoints == health;
    }
    EXPECT_GE(missed, 2);
    EXPECT_LE(missed, 4);
    shooter.Object().DestroyNow();
  }
}

// Sets the hit probability of the first shots after an alert to 0.
TEST_F(EnemiesTest, LobbedShotsWithoutHitProbabilityMiss) {
  struct Lobber {
    const char *kind, *component;
    double height = -10;
  };
  for (const Lobber& each :
       {Lobber{"DrunkPirate", "DrunkPirate"}, Lobber{"DemonWizard", "WizardController"},
        Lobber{"DemonCannon", "WizardController"}, Lobber{"FlyingEye", "FlyingEye"},
        Lobber{"BatMinion", "BatMinion"}, Lobber{"Parrot", "Parrot"},
        Lobber{"GiantElemental", "ElementalBossController"}, Lobber{"HauntedTree", "HauntedTree"},
        Lobber{"GiantSkeleton", "GiantSkeleton"}, Lobber{"Gunner", "Gunner"},
        Lobber{"Copter", "CopterBoss", 4}, Lobber{"FlyingMachine", "FlyingMachine", 0},
        Lobber{"FlyingGunner", "FlyingGunner", -3}}) {
    SCOPED_TRACE(each.kind);
    const Template clumsy("Clumsy",
                          Json::parse(fmt::format(R"({{"base": "{}", "fields": {{
        "{}": {{"launch": {{"hitProbabilities": [0]}}}}}}}})",
                                                  each.kind, each.component)),
                          Assets::Template);
    SceneObject& enemy = Instantiate(clumsy, {.position = Vec2{20, each.height}});
    Run(1);
    Attack();
    Run(100);
    EXPECT_EQ(Player().healthPoints, 100);
    enemy.DestroyNow();
    Player().Heal();
  }
}

TEST_F(EnemiesTest, ShotsHitOrMissAsConfiguredFromAnyPosition) {
  const struct {
    const char* name;
    Vec2 feet;
    Rect block;  // an obstacle
    Tag tag = Tags::Ground;
  } places[]{{"near", {4, -10}, {}},
             {"far", {40, -10}, {}},
             {"high up", {20, 8}, {}},
             {"behind a hill", {20, -10}, {{5, -10}, {10, -2}}},
             {"behind a house", {22, -10}, {{-2, -10}, {8, 0}}, Tags::Stone},
             {"in a cave", {20, -10}, {{12, -5}, {24, 4}}}};
  const struct {
    const char *name, *component;
    bool lobs = false;
  } kinds[]{{"Archer", "GretchinArcher"},
            {"Crossbowman", "CrossbowmanController"},
            {"Cannoneer", "GretchinCannoneer"},
            {"Mortar", "MortarController"},
            {"Swordsman", "GretchinSwordsman"},
            {"Giant", "OgreGretchin"},
            {"DemonWizard", "WizardController", true},
            {"DemonCannon", "WizardController", true},
            {"DrunkPirate", "DrunkPirate", true},
            {"Gunner", "Gunner", true},
            {"ZombieCannoneer", "ZombieCannoneer", true}};
  for (const auto& [name, feet, inTheWay, tag] : places) {
    SceneObject& floor = Floor(feet - Vec2{0, 0.5}, 6, Tags::Stone);
    SceneObject& block = Floor(inTheWay.Center(), inTheWay.Size().x, tag);
    block.Get<BoxCollider>()->SetSize(inTheWay.Size());
    block.SetLayer(tag == Tags::Ground ? Layer::Ground : Layer::Default);
    block.SetActive(inTheWay != Rect{});
    for (const auto& [kind, component, lobs] : kinds)
      for (const int misses : {0, 100}) {
        const bool isTooHigh = name == std::string_view("in a cave") && kind != std::string_view("Archer");
        if (isTooHigh) continue;
        const std::string skill = lobs
                                      ? fmt::format(R"("launch": {{"hitProbabilities": [{}]}})", 100 - misses)
                                      : fmt::format(R"("minMissShots": {0}, "maxMissShots": {0})", misses);
        const Template told("Told",
                            Json::parse(fmt::format(R"({{"base": "{}", "fields": {{"{}": {{{}}}}}}})", kind,
                                                    component, skill)),
                            Assets::Template);
        SceneObject& stage = SceneObject::Create("Stage");
        SceneObject& enemy = Instantiate(told, {.position = feet, .parent = &stage});
        Run(1);
        Player().healthPoints = 9000;
        if (auto* thrower = enemy.Get<IGroundEnemy>()) thrower->ThrowWeapon();
        Attack();
        Run(14);
        EXPECT_EQ(Player().healthPoints < 9000, misses == 0) << kind << ' ' << name;
        stage.DestroyNow();
        for (EnemyShot* each : World::FindAll<EnemyShot>())
          dynamic_cast<Component*>(each)->Object().Destroy();
      }
    floor.DestroyNow();
    block.DestroyNow();
  }
}

// Below a cliff, a crossbowman must aim so steeply that the smallest rotation moves the point of impact by
// ten units.
TEST_F(EnemiesTest, CrossbowmanCanMissEvenBelowACliff) {
  Floor({30, -10.5}, 6, Tags::Stone);
  SceneObject& cliff = Floor({25.5, -4}, 3, Tags::Ground);
  cliff.Get<BoxCollider>()->SetSize({3, 12});
  cliff.SetLayer(Layer::Ground);
  level->minMissShots = level->maxMissShots = 100;
  Put("Crossbowman", {30, -10});
  Attack();
  Run(60);
  EXPECT_EQ(Player().healthPoints, 100);
}

TEST_F(EnemiesTest, CrossbowmanShootsTheConfiguredNumberOfBolts) {
  for (const std::size_t bolts : {1, 5}) {
    const Template told("Told",
                        Json::parse(fmt::format(R"({{"base": "Crossbowman", "fields": {{
        "CrossbowmanController": {{"arrowsToShoot": {}}}}}}})",
                                                bolts)),
                        Assets::Template);
    SceneObject& enemy = Instantiate(told, {.position = Vec2{20, -10}});
    Run(1);
    Attack();
    Run(8);
    const auto shot = World::FindAll<EnemyShot>();
    EXPECT_EQ(shot.size(), bolts);
    for (EnemyShot* each : shot) dynamic_cast<Component*>(each)->Object().Destroy();
    enemy.DestroyNow();
  }
}

// Weapons thrown in a high arc may hit the postman's head, which doubles the damage.
TEST_F(EnemiesTest, TwoThrownWeaponsDoNotKillThePostman) {
  for (const char* kind : {"Giant", "DemonGiantSwordsman", "Swordsman", "PirateSwordsman", "DrunkPirate"}) {
    SCOPED_TRACE(kind);
    EnemyController& thrower = Put(kind, {12, -10});
    const int health = Player().healthPoints = 9000;
    if (auto* walker = dynamic_cast<IGroundEnemy*>(&thrower)) walker->ThrowWeapon();
    Attack();
    for (int i = 0; i < 500 && Player().healthPoints == health; ++i) Run(0.1);
    EXPECT_LT(Player().healthPoints, health);
    EXPECT_GT(2 * Player().healthPoints, 2 * health - Player().defaultPlayerHP);
    thrower.Object().DestroyNow();
  }
}

TEST_F(EnemiesTest, EnemiesTurnTowardThePostman) {
  for (const char* kind : {"Archer", "Crossbowman", "Swordsman"}) {
    SCOPED_TRACE(kind);
    auto& bored = Put(kind, {20, -10});
    SceneObject& figure = bored.GetInChildren<Figure>()->Object();
    figure.SetLocalScale({0.8, 0.8});
    Attack();
    Run(2);
    EXPECT_LT(figure.LocalScale().x, 0);
    bored.Object().DestroyNow();
  }
}

TEST_F(EnemiesTest, NeighboringArchersLookDifferent) {
  SceneObject& stage = SceneObject::Create("Stage");
  stage.SetActive(false);
  for (const double x : {20, 8, 14})
    Assets::Instantiate("Archer"_template, {.position = Vec2{x, -10}, .parent = &stage});
  level->_stages.push_back({.stageParent = stage});
  stage.SetActive(true);
  const auto head = [&](int archer) {
    const auto* figure = stage.Children()[archer]->GetInChildren<Figure>();
    return figure->Part("head")->Get<SpriteRenderer>()->sprite->name;
  };
  EXPECT_EQ(head(1), "enemies/Archer/skull");
  EXPECT_EQ(head(2), "enemies/Archer/skull-2");
  EXPECT_EQ(head(0), "enemies/Archer/skull-3");
}

TEST_F(EnemiesTest, EnemiesBehindOthersAreShadedUntilTheFrontOneDies) {
  const Template scene("Level", *ReadJsonFile(AssetsFolder() / "scenes/Level.json"), Assets::Template);
  SceneObject::Create("Loader").Add<Crowd>();
  ASSERT_TRUE(scene.Prototype().Find("Loader")->Get<Crowd>());
  level->_stages.resize(1);
  std::vector<const SortingGroup*> figures;
  for (const double x : {6, 8, 16}) {
    EnemyController& archer = Put("Archer", {x, -10});
    level->AddEnemy(archer);
    figures.push_back(archer.GetInChildren<SortingGroup>());
  }
  const auto isDark = [&](int archer) { return figures[archer]->shade.g < 0.9; };
  const auto hasRim = [&](int archer) { return figures[archer]->rim.a > 0.5; };
  Run(0.5);
  EXPECT_TRUE(isDark(0) && !isDark(1) && !isDark(2));
  EXPECT_TRUE(hasRim(0) && hasRim(1) && !hasRim(2));
  level->GetAliveEnemies()[1]->Get<EnemyController>()->Die({});
  Run(0.5);
  EXPECT_FALSE(isDark(0) || hasRim(0) || hasRim(1));
}

TEST_F(EnemiesTest, EnemiesAttackTheRevivedPostman) {
  struct Case {
    const char *kind, *busy;  // `busy`: animation state during the fight
  };
  constexpr double phoenix = 1.6, video = 4.5;  // seconds until the postman is revived
  for (const Case& each : {Case{"Archer", "Shooting"}, Case{"Giant", "Walk Shield"}, Case{"Swordsman", "Run"},
                           Case{"DemonCannon", "Idle"}, Case{"OrkShielder", "Walk"}})
    for (const double away : {phoenix, video}) {
      SCOPED_TRACE(fmt::format("{} {}", each.kind, away));
      auto& enemy = Put(each.kind, {30, -10});
      const Animator& figure = *enemy.GetInChildren<Animator>();
      Attack();
      Run(4);
      EXPECT_TRUE(figure.StateName().starts_with(each.busy)) << figure.StateName();
      Player().GOD_MODE = {};
      Player().ReceiveDamage(1000, {}, nullptr);
      Run(0.5);
      EXPECT_TRUE(figure.StateName().starts_with("Victory")) << figure.StateName();
      for (ArrowController* flying : World::FindAll<ArrowController>()) flying->Object().DestroyNow();
      Run(away - 0.5);
      EXPECT_FALSE(World::Find<ArrowController>());
      holder->RespawnPlayer(false);
      Run(4);
      EXPECT_TRUE(figure.StateName().starts_with(each.busy)) << figure.StateName();
      enemy.Object().DestroyNow();
    }
}

TEST_F(EnemiesTest, GunnerStillAimsAfterHisShotKilledThePostman) {
  const Animator& figure = *Put("Gunner", {15, -10}).GetInChildren<Animator>();
  const auto waitForShot = [&] {
    for (int i = 0; i < 100 && !figure.InPose("shoot"); ++i) Run(0.1);
    Run(1);
  };
  Attack();
  waitForShot();
  Run(0.4);
  Player().GOD_MODE = {};
  Player().ReceiveDamage(1000, {}, nullptr);
  Run(1.6);
  holder->RespawnPlayer(false);
  waitForShot();
  EXPECT_EQ(figure.StateName(), "Low Aim");
}

TEST_F(EnemiesTest, SoldierHitTwiceDiesOnlyOnce) {
  auto& archer = Put("Archer", {10, -10});
  auto& figure = *archer.GetInChildren<Figure>();
  archer.Damage({.From = {8, -8}});
  archer.Damage({.From = {8, -8}});
  EXPECT_EQ(deaths, 1);
  EXPECT_TRUE(figure.IsRagdoll());
  Run(0.3);
  EXPECT_GT(figure.Part("chest")->Position().x, 11);
  Attack();  // dead enemies don't react
  Run(7.5);
  EXPECT_EQ(World::Find<Figure>(), Player().Get<Figure>());
}

TEST_F(EnemiesTest, OnlySurvivorsCryOutAfterAnExplosion) {
  SoundManager::Instance()->Init();
  SoundManager::Instance()->canPlayMusic = false;
  for (const bool survives : {false, true}) {
    EnemyController& archer = Put("Archer", {13, -10});
    Attack();
    if (!survives) archer.Die({});
    bool cries = false;
    for (int i = 0; i < 20; ++i) {
      Run(0.05);
      for (const AudioSource* each : World::FindAll<AudioSource>())
        cries |= each->clip.starts_with("Enemy_Alert");
    }
    EXPECT_EQ(cries, survives);
  }
}

TEST_F(EnemiesTest, CrewDiesWhenItsRaftLeavesTheLevel) {
  SceneObject& raft = SceneObject::Create("Raft");
  raft.SetPosition({20, -10});
  raft.Add<Body>().SetKind(BodyType::Kinematic);
  raft.Add<BoxCollider>().SetSize({12, 1});
  for (const double x : {16, 18}) Put("Archer", {x, -9.5}).Object().SetParent(&raft);
  Assets::Instantiate("ObjectDestroyer"_template, {.position = Vec2{28, 0}});
  Run(0.1);
  EXPECT_EQ(deaths, 2);
}

// Every kind must hurt the postman, but not within the first seconds, must stop shooting when it is dead, and
// must die of every cause listed here.
TEST_F(EnemiesTest, EachKindFightsAndCanBeKilled) {
  struct Kind {
    const char* name;
    int hits = 1;  // number of hits that kill the enemy, a second apart
  };
  struct Death {
    const char* name;
    void (*strike)(EnemyController& enemy);
    double seconds;
  };
  const Death deaths[] = {
      {"an explosion",
       [](EnemyController& enemy) {
         enemy.Damage({.From = enemy.Middle() + Vec2{-2, 0}});
       },
       1.1},
      {"poison", [](EnemyController& enemy) { enemy.GetPoisoned(); }, 5},
      {"fire", [](EnemyController& enemy) { enemy.OnChildParticleHit(enemy.Object()); }, 6},
      {"a fall",
       [](EnemyController& enemy) {
         enemy.Object().SetPosition({15, 8});
       },
       5},
  };
  for (const Kind& kind : {Kind{"DemonArcher"},       Kind{"DemonFireArcher"},
                           Kind{"DemonSwordsman"},    Kind{"SkeletonArcher"},
                           Kind{"SkeletonSwordsman"}, Kind{"PirateArcher"},
                           Kind{"PirateSwordsman"},   Kind{"PirateHarpoon"},
                           Kind{"PirateDiverIdle"},   Kind{"Archer"},
                           Kind{"Swordsman"},         Kind{"Crossbowman"},
                           Kind{"Cannoneer"},         Kind{"Mortar"},
                           Kind{"PirateCannoneer"},   Kind{"PirateMortar"},
                           Kind{"ZombieWalker"},      Kind{"ZombieCannoneer"},
                           Kind{"DiverCrossbowman"},  Kind{"DemonWizard"},
                           Kind{"DemonCannon"},       Kind{"DrunkPirate"},
                           Kind{"PirateDiverIdle"},   Kind{"Gunner", 2},
                           Kind{"Giant", 3},          Kind{"DemonGiantSwordsman", 3}}) {
    SCOPED_TRACE(kind.name);
    Player().healthPoints = 9000;
    auto& fighter = Put(kind.name, {15, -10});
    Attack();
    Run(4);
    EXPECT_EQ(Player().healthPoints, 9000);
    Run(50);
    EXPECT_LT(Player().healthPoints, 8960);
    fighter.Die({});
    const std::size_t shots = World::FindAll<EnemyShot>().size();
    Run(6.5);
    EXPECT_LE(World::FindAll<EnemyShot>().size(), shots);
    fighter.Object().DestroyNow();
    for (const Death& death : deaths) {
      SCOPED_TRACE(death.name);
      auto& victim = Put(kind.name, {15, -10});
      for (int i = 0; i < kind.hits && !victim.isDead; ++i) {
        death.strike(victim);
        Run(death.seconds);
      }
      EXPECT_TRUE(victim.isDead);
      victim.Object().DestroyNow();
    }
  }
}

TEST_F(EnemiesTest, HitTearsAZombieApartAndExplosionTearsADeadOne) {
  const auto torn = [](const EnemyController& zombie) {
    int torn = 0;
    for (const char* part : {"head", "armN", "armF", "thighN", "thighF"})
      torn += zombie.GetInChildren<Figure>()->Part(part)->Find("Torn")->ActiveSelf();
    return torn;
  };
  for (const char* kind : {"ZombieWalker", "ZombieCannoneer", "ZombieFlyer"}) {
    SCOPED_TRACE(kind);
    auto &struck = Put(kind, {0, -10}), &fallen = Put(kind, {10, -10});
    struck.Die({.From = {-2, -8}});
    EXPECT_GE(torn(struck), 2);
    EXPECT_LE(torn(struck), 3);
    fallen.Die({});
    Run(0.5);
    EXPECT_EQ(torn(fallen), 0);
    Explosion().Burst(fallen.Middle());
    Run(0.1);
    EXPECT_GE(torn(fallen), 2);
  }
}

TEST_F(EnemiesTest, DeadSkeletonOnlyComesApartInAnExplosion) {
  auto& skeleton = Put("SkeletonArcher", {10, -10});
  skeleton.Die({});
  const auto& neck = *skeleton.GetInChildren<Figure>()->Part("head")->Get<HingeJoint>();
  Run(0.5);
  EXPECT_TRUE(neck.Enabled());
  Explosion().Burst({8, -8});
  Run(0.1);
  EXPECT_FALSE(neck.Enabled());
}

TEST_F(EnemiesTest, PotOfADeadCookDoesNotHangInTheAir) {
  const SceneObject& pot = *Put("PotSwordsman", {10, -10}).Object().Find("Figure/Pot");
  const Vec2 before = pot.Position();
  Explosion().Burst({9, -9});
  Run(1);
  EXPECT_GT(Distance(pot.Position(), before), 2);
}

TEST_F(EnemiesTest, LongThingsThatTheDeadDropStayAboveTheGround) {
  for (const auto& [kind, thing] : {std::pair{"OrkShielder", "brush"}, std::pair{"FlyingGunner", "pack"}}) {
    SCOPED_TRACE(kind);
    EnemyController& enemy = Put(kind, {10, -10});
    const auto& picture = *enemy.GetInChildren<Figure>()->Part(thing)->Get<SpriteRenderer>();
    const Rect area = picture.LocalBounds();
    const Vec2 middle = area.Center(), half = area.Size() / 2;
    enemy.Die({.From = {8, -9}});
    double lowest = 0;
    for (int i = 0; i < 40; ++i) {
      Run(0.1);
      for (const Vec2 end : {Vec2{half.x, 0}, Vec2{-half.x, 0}, Vec2{0, half.y}, Vec2{0, -half.y}})
        lowest = std::min(lowest, picture.Object().ToWorld(middle + end).y);
    }
    EXPECT_GT(lowest, -10.7);
    enemy.Object().DestroyNow();
  }
}

TEST_F(EnemiesTest, BonesDoNotLightBarrels) {
  const Template readily("Barrel", Json::parse(R"({"base": "ExplosiveBarrel", "at": [15, -10],
    "fields": {"ExplosiveBarrel": {"sensitivity": 4}}})"),
                         Assets::Template);
  for (const auto& [kind, lights] : {std::pair{"SkeletonSwordsman", false}, {"Swordsman", true}}) {
    const SceneObject& barrel = Instantiate(readily);
    Put(kind, {12, -10}).Damage({.From = {10, -8}});
    Run(4);
    EXPECT_EQ(!barrel.ActiveSelf(), lights) << kind;
  }
}

TEST_F(EnemiesTest, FallingZombieKillsTheEnemyBelow) {
  const auto &zombie = Put("ZombieFlyer", {10, -3}), &archer = Put("Archer", {10, -10});
  Strike(*zombie.Object().Find("Figure/balloon/Balloon A"), {});
  EXPECT_FALSE(zombie.isDead);
  Run(2);
  EXPECT_TRUE(archer.isDead);
  EXPECT_TRUE(zombie.isDead);
}

TEST_F(EnemiesTest, BalloonOfADeadZombieFliesOnWithOneArm) {
  auto& zombie = Put("ZombieFlyer", {10, 0});
  const Ref<SceneObject> glove = zombie.Object().Find("Figure/balloon/Balloon A");
  const double height = glove->Position().y;
  zombie.Damage({.From = {8, 0}});
  Run(2);
  ASSERT_TRUE(glove);
  EXPECT_GT(glove->Position().y, height + 5);
  EXPECT_GT(zombie.GetInChildren<Figure>()->Part("forearmN")->Position().y, 5);
  EXPECT_LT(zombie.GetInChildren<Figure>()->Part("chest")->Position().y, -5);
}

TEST_F(EnemiesTest, FallingBalloonKillsItsCrewAndTheEnemyBelow) {
  auto& balloon = Put("Balloon", {10, 12});
  balloon.Object().SetParent(&SceneObject::Create("Stage"));
  for (int i = 0; i < 2; ++i) {
    balloon.Damage({});
    Run(1.1);
  }
  const auto& victim = Put("Archer", {balloon.Object().Position().x, -10});
  EXPECT_FALSE(balloon.isDead);
  EXPECT_GT(balloon.Object().Find("Figure/Smoke 1/damageParticles")->Get<ParticleSystem>()->Count(), 0);
  balloon.Damage({});
  EXPECT_TRUE(World::FindObject("BalloonExplosion(Clone)"));
  EXPECT_FALSE(balloon.Object().Find("Figure/burner")->ActiveInHierarchy());
  Run(4);
  EXPECT_TRUE(victim.isDead);
  for (const EnemyController* each : World::FindAll<EnemyController>()) EXPECT_TRUE(each->isDead);
}

TEST_F(EnemiesTest, PushersFightOnWhenTheirRamBreaks) {
  level->minMissShots = level->maxMissShots = 0;
  struct Case {
    const char* name;
    void (*strike)(SceneObject& ram);
    bool pushersLive;
  };
  const Case cases[] = {
      {"at the postman's feet", [](SceneObject&) {}, true},
      {"without shields",
       [](SceneObject& ram) {
         for (const char* each : {"Figure/front", "Figure/rear"}) ram.Find(each)->DestroyNow();
       },
       true},
      {"in flames", [](SceneObject& ram) { ram.Find("Figure/top")->Get<WoodBarricade>()->BurnWood(); }, true},
      {"without pushers",
       [](SceneObject& ram) {
         for (const char* each : {"enemy1", "enemy2"})
           Strike(*ram.Find(each), {.Bones = SkeletonType::Regular});
       },
       false},
      {"under a nuke",
       [](SceneObject& ram) {
         for (const char* each : {"enemy1", "enemy2"}) Strike(*ram.Find(each), {.Type = KillerType::Nuke});
       },
       false},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    Player().healthPoints = 9000;
    const Ref<SceneObject> ram = Assets::Instantiate("BatteringRam"_template, {.position = Vec2{15, -10}});
    const Ref<SceneObject> pusher = *ram->Find("enemy1");
    Run(1);
    Attack();
    Run(4);
    each.strike(*ram);
    Run(20);
    EXPECT_FALSE(ram);
    EXPECT_EQ(pusher != nullptr, each.pushersLive);
    EXPECT_EQ(Player().healthPoints < 9000, each.pushersLive);
    for (EnemyController* left : World::FindAll<EnemyController>()) left->Object().DestroyNow();
    for (ArrowController* flying : World::FindAll<ArrowController>()) flying->Object().DestroyNow();
  }
}

TEST_F(EnemiesTest, RamLosesAHeartWithEachPartAndItsFrontPusherLosesHisShield) {
  level->_stages = {{.isBossStage = true}};
  SceneObject& ram = *Assets::Instantiate("BatteringRam"_template, {.position = Vec2{25, -10}});
  auto& front = *ram.Find("enemy1")->Get<EnemyController>();
  int hearts = ram.Get<Wounds>()->Health();
  LevelEvents::bossHurt.Add(level, [&](int lost) { hearts -= lost; });
  Run(1);
  Attack();
  for (const char* part : {"Figure/front", "Figure/top"}) {
    ram.Find(part)->DestroyNow();
    Run(0.1);
  }
  EXPECT_EQ(hearts, 2);
  EXPECT_EQ(ram.Get<Wounds>()->Health(), 2);
  front.Damage({});
  EXPECT_TRUE(front.isDead);
}

TEST_F(EnemiesTest, PatrollingZombiesWalkPastEachOther) {
  const Template patrol("Patrol", Json::parse(R"({"children": {
    "Left": {"at": [5, -10]}, "Right": {"at": [15, -10]},
    "Zombie": {"base": "ZombieWalker", "at": [10, -10], "fields": {
      "ZombieWalker": {"levelState": "Patrol", "leftObstacle": "Left", "rightObstacle": "Right"}}}}})"),
                        Assets::Template);
  level->_stages = {{}};
  std::vector<EnemyController*> row;
  for (const double behind : {0.0, 3.2}) {  // the two zombies meet just after the first one has turned around
    auto& zombie = *Instantiate(patrol).Find("Zombie")->Get<EnemyController>();
    zombie.Object().SetPosition({10 + behind, -10});
    level->AddEnemy(*row.emplace_back(&zombie));
  }
  Run(1);
  for (const EnemyController* each : row) {
    SceneObject& figure = each->GetInChildren<Figure>()->Object();
    figure.SetLocalScale({-std::abs(figure.LocalScale().x), figure.LocalScale().y});
  }
  Attack();
  for (const EnemyController* each : row) {
    double least = 10, most = 10;
    for (int i = 0; i < 30; ++i) {
      Run(1);
      least = std::min(least, each->Object().Position().x);
      most = std::max(most, each->Object().Position().x);
    }
    EXPECT_NEAR(least, 5, 1.5);
    EXPECT_NEAR(most, 15, 1.5);
  }
}

TEST_F(EnemiesTest, HammerFallsApartWithoutItsBeamAndItsPushersFightOn) {
  const Ref<SceneObject> ram = Assets::Instantiate("ZombieRam"_template, {.position = Vec2{20, -10}});
  const Ref<EnemyController> pusher = ram->Find("enemy1")->Get<EnemyController>();
  Run(1);
  Attack();
  Run(3);
  EXPECT_EQ(pusher->Damage({}), HitResult::Stopped);
  EXPECT_LT(ram->Position().x, 18);
  ram->Find("Figure/Top")->DestroyNow();
  Run(6);  // the pushers climb out of the wreck
  EXPECT_FALSE(ram);
  ASSERT_TRUE(pusher);
  EXPECT_FALSE(pusher->isDead);
  EXPECT_LT(pusher->Object().Position().x, 8);
}

TEST_F(EnemiesTest, HammerIsOnlyHurtFromAboveOrBelow) {
  const struct {
    const char* name;
    Vec2 at;  // center of the explosion, relative to the middle between the axles
    DamageArgs hit;
    bool breaks, pusherLives;
  } cases[] = {{"in front of its shield", {-7, 3}, {}, false, true},
               {"in front of its beam", {-8, 6}, {}, false, true},
               {"on its beam", {1, 7}, {}, true, false},
               {"the annihilation gun", {0, 0}, {.CustomData = Tags::Annihilation}, true, false},
               {"a nuke", {0, 9}, {.Type = KillerType::Nuke}, true, true}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.name);
    const Ref<SceneObject> ram = Assets::Instantiate("ZombieRam"_template, {.position = Vec2{20, -10}});
    const Ref<EnemyController> pusher = ram->Find("enemy1")->Get<EnemyController>();
    Run(1);
    SceneObject& area =
        *Assets::Instantiate("KillerRadius"_template, {.position = ram->Position() + each.at});
    area.Get<KillerRadius>()->Setup(each.hit.Type == KillerType::Nuke ? 30 : 3, each.hit);
    area.SetActive(true);
    Run(0.5);
    EXPECT_EQ(!ram, each.breaks);
    EXPECT_EQ(!pusher->isDead, each.pusherLives);
    if (ram) ram->DestroyNow();
    for (EnemyController* left : World::FindAll<EnemyController>()) left->Object().DestroyNow();
  }
}

TEST_F(EnemiesTest, SpikesBreakTheHammer) {
  const Ref<SceneObject> ram = Assets::Instantiate("ZombieRam"_template, {.position = Vec2{20, -10}});
  Run(1);
  StrikingTrap::Crush(*ram);
  Run(0.1);
  EXPECT_FALSE(ram);
}

TEST_F(EnemiesTest, SawKillsARowOfEnemies) {
  const auto &zombie = Put("ZombieWalker", {5, -10}), &archer = Put("Archer", {10, -10});
  SceneObject& saw = *Assets::Instantiate("Saw1"_template, {.position = Vec2{0, -8}});
  saw.Get<Body>()->SetVelocity({20, 0});
  Run(2);
  EXPECT_TRUE(zombie.isDead);
  EXPECT_TRUE(archer.isDead);
  EXPECT_TRUE(saw.Find("Green")->ActiveSelf());
  EXPECT_FALSE(saw.Find("Red")->ActiveSelf());
  const Vec2 stand = holder->Object().Position();
  SceneObject& shield = *Assets::Instantiate("EnergyShield"_template, {.position = stand + Vec2{0, 3}});
  for (const bool isShielded : {true, false}) {
    if (!isShielded) shield.DestroyNow();
    saw.SetPosition(stand + Vec2{3, 3});
    Run(1);
    EXPECT_NE(Player().isDead, isShielded);
  }
}

TEST_F(EnemiesTest, LightningShowsTheBonesOfItsVictim) {
  auto& archer = Put("Archer", {10, -10});
  archer.Damage({.Bones = SkeletonType::Regular});
  const SceneObject& bone = *archer.GetInChildren<Figure>()->Part("head")->Find("Bone");
  EXPECT_TRUE(bone.ActiveSelf());
  Run(0.3);
  EXPECT_FALSE(bone.ActiveSelf());
  Run(0.25);
  EXPECT_TRUE(bone.ActiveSelf());
  Run(1);
  EXPECT_FALSE(bone.ActiveSelf());
}

TEST_F(EnemiesTest, OnlyAHeavyLoadKillsTheSoldierBelow) {
  constexpr double crown = -5.6, halfThickness = 0.25;
  for (const double mass : {6.0, 18.0}) {
    const auto& archer = Put("Archer", {13, -10});
    SceneObject& load = *Assets::Instantiate(
        "WoodPlank"_template, {.position = Vec2{13, crown + halfThickness}, .parent = &level->Object()});
    load.Get<Body>()->SetMass(mass);
    load.Get<Body>()->Wake();
    Run(1);
    EXPECT_EQ(archer.isDead, mass == 18) << mass;
    load.Destroy();
    archer.Object().Destroy();
    Run(0.1);
  }
}

TEST_F(EnemiesTest, RiderDiesWhenAllBalloonsPopAtOnce) {
  SceneObject& stage = SceneObject::Create("Stage");
  stage.SetActive(false);
  constexpr Vec2 place{10, -5};
  SceneObject& whole =
      *Assets::Instantiate("BalloonPlatform"_template, {.position = place, .parent = &stage});
  const auto& rider =
      *Assets::Instantiate("Archer"_template, {.position = place, .parent = whole.Find("platform")})
           ->Get<EnemyController>();
  stage.SetActive(true);
  Run(1);
  EXPECT_FALSE(rider.isDead);
  for (const char* each : {"balloon1", "balloon2"}) whole.Find(each)->Get<AirBalloon>()->Damage({});
  Run(2);
  EXPECT_TRUE(rider.isDead);
}

TEST_F(EnemiesTest, SoldierSurvivesAStepButNotAFallOfFiveUnits) {
  struct Case {
    const char* name;
    double height;
    bool dies;
  };
  for (const Case& each : {Case{"a step", 0.2, false}, Case{"a fall of five units", 5, true}}) {
    SCOPED_TRACE(each.name);
    SceneObject& floor = Floor({10, each.height - 10.5}, 6);
    auto& archer = Put("Archer", {10, each.height - 10});
    floor.DestroyNow();
    Run(4);
    EXPECT_EQ(archer.isDead, each.dies);
  }
  EXPECT_EQ(deaths, 1);
}

TEST_F(EnemiesTest, EnemyBelowTheLevelIsRemoved) {
  auto& archer = Put("Archer", {10, -10});
  const Ref<SceneObject> object = archer.Object();
  archer.Object().SetPosition({10, -51});
  Run(0.1);
  EXPECT_EQ(deaths, 1);
  EXPECT_FALSE(object);
}

TEST_F(EnemiesTest, PoisonAndFireKillSoldiers) {
  auto& poisoned = Put("Archer", {10, -10});
  poisoned.GetPoisoned();
  Run(0.9);
  EXPECT_FALSE(poisoned.isDead);
  Run(0.2);
  EXPECT_TRUE(poisoned.isDead);

  auto& burning = Put("Swordsman", {15, -10});
  burning.OnChildParticleHit(burning.Object());
  burning.OnChildParticleHit(burning.Object());
  EXPECT_TRUE(burning.isOnFire);
  Run(3);  // the burning soldier jumps, and dies when he lands
  EXPECT_TRUE(burning.isDead);
  EXPECT_EQ(deaths, 2);
}

TEST_F(EnemiesTest, FireKillsEvenUnderALowRoof) {
  Floor({10, -9.5}, 30);
  Floor({10, -4}, 30);
  auto& archer = Put("Archer", {10, -9});
  archer.OnChildParticleHit(archer.Object());
  Run(3);
  EXPECT_TRUE(archer.isDead);
}

TEST_F(EnemiesTest, SwordsmenRunUpAndStrikeSideBySide) {
  const auto& one = Put("Swordsman", {-10, -10});
  const auto& other = Put("Swordsman", {-9, -10});
  Attack();
  Run(6);
  const double first = one.Object().Position().x, second = other.Object().Position().x;
  EXPECT_NEAR(std::min(first, second), -26, 1);
  EXPECT_NEAR(std::abs(first - second), 2.8, 0.7);
  EXPECT_LT(Player().healthPoints, 100);
  std::set<std::string> blows;  // both kinds of blows must hurt
  const Animator& figure = *one.GetInChildren<Animator>();
  LevelEvents::hpChanged.Add(level, [&](Component* who) {
    if (who == &one) blows.insert(figure.InPose("attack1") ? "attack1" : "attack2");
  });
  Run(6);
  EXPECT_EQ(blows.size(), 2);
}

TEST_F(EnemiesTest, ASwordsmanDoesNotStrikeADeadPostman) {
  const auto& swordsman = Put("Swordsman", {-10, -10});
  const auto distance = [&] { return Distance(swordsman.Object().Position(), Player().Object().Position()); };
  Attack();
  for (int i = 0; i < 300 && distance() > 8.5; ++i) Run(frame);
  const Animator& figure = *swordsman.GetInChildren<Animator>();
  EXPECT_TRUE(figure.InPose("run"));
  Player().ReceiveDamage(1000, {}, nullptr);
  Run(1);  // he slides on for a moment, until the body is within reach
  EXPECT_TRUE(figure.InPose("victory"));
}

TEST_F(EnemiesTest, AGiantBesideTheDeadPostmanKeepsStrikingTheRevivedOne) {
  const auto& giant = Put("Giant", {-10, -10});
  const auto distance = [&] { return Distance(giant.Object().Position(), Player().Object().Position()); };
  Attack();
  for (int i = 0; i < 1000 && distance() > 8.5; ++i) Run(frame);
  Player().GOD_MODE = {};
  Player().ReceiveDamage(1000, {}, nullptr);
  Run(1.7);
  holder->RespawnPlayer(false);
  Run(4);
  EXPECT_TRUE(giant.GetInChildren<Animator>()->InPose("attackShield"));
}

TEST_F(EnemiesTest, ASwordsmanDucksWhileAShotFlies) {
  const Animator& figure = *Put("Swordsman", {60, -10}).GetInChildren<Animator>();
  Attack();
  Run(2);
  EXPECT_FALSE(figure.GetBool("playerShoots"));
  Shoot({6, 6});
  Run(0.5);
  EXPECT_TRUE(figure.GetBool("playerShoots"));
  Run(8);
  EXPECT_FALSE(figure.GetBool("playerShoots"));
}

TEST_F(EnemiesTest, GrazingShotKnocksOffAHat) {
  auto& soldier = Put("Swordsman", {20, -10});
  const Ref<SceneObject> hat(soldier.GetInChildren<Figure>()->Part("helmet"));
  const Rect worn = hat->Get<SpriteRenderer>()->Bounds();
  const auto shootAt = [](Vec2 place) {
    SceneObject* shot = Assets::Instantiate("Piercing_Rocket"_template, {.position = place});
    LevelEvents::shotFired.Raise(nullptr, shot->Get<Projectile>());
    Run(0.1);
    shot->DestroyNow();
  };
  shootAt({worn.Center().x, worn.max.y + 2});
  Run(2);
  EXPECT_TRUE(hat) << "a shot that flies past must not knock off the hat";
  shootAt({worn.Center().x, worn.max.y + 0.1});
  EXPECT_GT(hat->GetInChildren<SpriteRenderer>()->Bounds().min.y, worn.min.y + 0.5);
  Run(2);
  EXPECT_FALSE(hat);
  EXPECT_FALSE(soldier.isDead);
}

// Physics moves the bow in steps, while a fast screen draws interpolated positions in between.
TEST_F(EnemiesTest, FallingBowKeepsItsString) {
  EnemyController& archer = Put("Archer", {20, 0});
  const auto& string = *archer.GetInChildren<LineRenderer>();
  archer.Die({});
  Run(0.2);
  const auto end = [&] {
    RunFrame(1.0 / 120);
    return Physics::InterpolatedTransform(*string.Object().Parent(), Time::StepFraction())
        .InversePoint(string.points[0]);
  };
  const Vec2 first = end();
  for (int i = 0; i < 12; ++i) EXPECT_LT(Distance(end(), first), 0.01);
}

TEST_F(EnemiesTest, GunnersShieldAbsorbsAVolley) {
  auto& gunner = Put("Gunner", {15, -10});
  for (int i = 0; i < 3; ++i) {
    gunner.Damage({});
    Run(0.03);
  }
  EXPECT_FALSE(gunner.isDead);
  Run(0.1);
  gunner.Damage({});
  EXPECT_TRUE(gunner.isDead);
}

TEST_F(EnemiesTest, GunnersShieldAbsorbsOneExplosion) {
  Explosion blast;
  blast.groundHoleSize = 0;  // no crater, as on rock
  for (const Vec2 offset : {Vec2{-2, 0.3}, Vec2{-1, 1.5}, Vec2{1, 3}, Vec2{2, 0.3}}) {
    auto& gunner = Put("Gunner", {15, -10});
    for (const bool dies : {false, true}) {
      blast.Burst(gunner.Object().Position() + offset);
      Run(2);
      EXPECT_EQ(gunner.isDead, dies) << offset.x;
    }
    gunner.Object().DestroyNow();
  }
}

// The hit detaches the boards from the gunner before the ball bounces off them.
TEST_F(EnemiesTest, PirateCannonBallBouncesOffAGunnersShield) {
  const auto& gunner = Put("Gunner", {15, -10});
  SceneObject& ball = *Assets::Instantiate("PirateCannonBall"_template,
                                           {.position = gunner.Middle() - Vec2{8, 0}, .active = true});
  ball.Get<Projectile>()->Shoot({1, 0}, 40);
  Run(0.3);
  EXPECT_FALSE(gunner.isDead);
  EXPECT_LT(ball.Get<Body>()->Velocity().x, -11)
      << "the ball must bounce back faster than from a loose board";
}

TEST_F(EnemiesTest, GunnersShieldBurnsBeforeTheGunner) {
  auto& gunner = Put("Gunner", {15, -10});
  SceneObject& board = *gunner.Object().Find("Figure/Shield/Board 2");
  const Ref<SceneObject> shield = *board.Parent();
  board.Dispatch(Hook::ParticleHit, [&](Component& each) { each.OnParticleHit(board); });
  Run(3);
  EXPECT_FALSE(shield);
  EXPECT_FALSE(gunner.isDead);
}

TEST_F(EnemiesTest, ASwordsmanStopsAtAHoleAndThrows) {
  auto& swordsman = Put("Swordsman", {10, -10});
  Explosion().DamageGround({-5, -10});
  Attack();
  Run(8);
  EXPECT_FALSE(swordsman.isDead);
  EXPECT_GT(swordsman.Object().Position().x, -2);
  EXPECT_NE(World::Find<ArrowController>(), nullptr);
}

// If hole detection depended on the frame rate, a swordsman would walk further toward a hole on a slow phone.
TEST_F(EnemiesTest, HoleDetectionDoesNotDependOnTheFrameRate) {
  struct Witness final : Component {
    static void Describe(Type<Witness>&) {}
    void OnDisable() override { *last = Object().Position().y; }
    double* last = nullptr;
  };
  SoundManager::Instance()->Init();  // a level starts only once the sounds are ready
  SceneObject& checker = *Put("Swordsman", {10, -10}).Object().Find("Triggers/HoleChecker");
  const double first = checker.Position().y;
  double last = 0;
  checker.Add<Witness>().last = &last;
  checker.Get<Body>()->SetVelocity({0, 20});
  RunFrame(0.1);
  EXPECT_NEAR(last, first + 0.4, 0.1);
}

// The trigger that checks the way ahead must work from the beginning of the level, even in later stages.
TEST_F(EnemiesTest, SwordsmanBehindABarrelCowersInsteadOfThrowing) {
  Assets::Instantiate("ExplosiveBarrel"_template, {.position = Vec2{5.4, -10}});
  const Template coward(
      "Coward",
      Json::parse(R"({"base": "Swordsman", "fields": {"GretchinSwordsman": {"levelState": "InPosition"}}})"),
      Assets::Template);
  const SceneObject& swordsman = Instantiate(coward, {.position = Vec2{10, -10}});
  Run(1);
  Attack();
  Run(4);
  EXPECT_TRUE(swordsman.GetInChildren<Animator>()->InPose("scared"));
}

TEST_F(EnemiesTest, BarrelStopsARowOfWalkingEnemies) {
  for (const char* kind : {"Swordsman", "ZombieWalker"}) {
    SCOPED_TRACE(kind);
    SceneObject& stage = SceneObject::Create("Stage");
    level->_stages = {{.stageParent = stage}};
    SceneObject& barrel = *Assets::Instantiate("ExplosiveBarrel"_template, {.parent = &stage});
    barrel.SetPosition({0, -10});
    std::vector<EnemyController*> row;
    for (const double x : {4.5, 10.0, 16.0}) level->AddEnemy(*row.emplace_back(&Put(kind, {x, -10})));
    Attack();
    Run(12);
    EXPECT_EQ(deaths, 0);
    for (const EnemyController* each : row) {
      const Animator& figure = *each->GetInChildren<Animator>();
      EXPECT_FALSE(figure.InPose("run") || figure.InPose("walk"));
    }
    EXPECT_GT(row[1]->Object().Position().x, row[0]->Object().Position().x + 1);
    EXPECT_GT(row[2]->Object().Position().x, row[1]->Object().Position().x + 1);
    barrel.DestroyNow();
    Run(5);
    const bool walksOn = row[0]->Object().Position().x < 0, hasSpears = World::Find<ArrowController>();
    EXPECT_NE(walksOn, hasSpears);
    stage.DestroyNow();
    for (EnemyController* each : row) each->Object().DestroyNow();
  }
}

TEST_F(EnemiesTest, ZombieWalksDownASlope) {
  SceneObject& hill = SceneObject::Create("Hill");
  hill.tag = Tags::Ground;
  hill.SetLayer(Layer::Ground);
  hill.Add<PolygonCollider>().SetOutlines({{{0, -10}, {8, -6.6}, {20, -6.6}, {20, -12}, {0, -12}}});
  const auto& leftover = Put("ZombieWalker", {11, -6.6});
  Attack();
  Run(8);
  EXPECT_FALSE(leftover.isDead);
  EXPECT_LT(leftover.Object().Position().x, -1);
}

TEST_F(EnemiesTest, TouchingAStepWithTheHeadDoesNotKill) {
  Floor({11.5 + 4, -7.5}, 8, Tags::Ground);
  const auto& archer = Put("Archer", {10, -10});
  Attack();
  Run(8);
  EXPECT_FALSE(archer.isDead);
}

TEST_F(EnemiesTest, WalkersStepOverLowObstacles) {
  struct Case {
    const char* kind;
    double height;  // height of a plank on the ground
  };
  for (const Case& each :
       {Case{"Swordsman", 0.12}, Case{"Giant", 0.05}, Case{"Giant", 0.25}, Case{"Giant", 0.45}}) {
    SCOPED_TRACE(fmt::format("{} {}", each.kind, each.height));
    Player().healthPoints = 1000;
    SceneObject& plank = Floor({0, -10.5 + each.height}, 8, Tags::Ground);
    auto& enemy = Put(each.kind, {14, -10});
    Attack();
    Run(13);
    EXPECT_FALSE(enemy.isDead);
    EXPECT_LT(enemy.Object().Position().x, -5);
    enemy.Object().DestroyNow();
    plank.DestroyNow();
  }
}

static bool Glares(const SpriteRenderer* each) { return each->material.shader == Shader::Flash; }

TEST_F(EnemiesTest, OgreLosesHisShieldBeforeHeDies) {
  auto& giant = Put("Giant", {10, -10});
  auto& figure = *giant.GetInChildren<Figure>();
  const auto hit = [&](int bossDamage) { giant.Damage({.BossDamage = bossDamage}); };
  hit(1);
  hit(1);  // no effect: the ogre blinks and is invulnerable after a hit
  EXPECT_TRUE(std::ranges::any_of(giant.Object().GetAllInChildren<SpriteRenderer>(), Glares));
  Run(1.1);
  EXPECT_FALSE(std::ranges::any_of(World::FindAll<SpriteRenderer>(), Glares))
      << "the shield that has broken off must not blink, either";
  EXPECT_FALSE(figure.Part("shield"));
  EXPECT_FALSE(giant.isDead);
  hit(2);
  EXPECT_TRUE(giant.isDead);
  EXPECT_EQ(deaths, 1);
}

TEST_F(EnemiesTest, OrkIsProtectedUntilBothGeneratorsAreBroken) {
  auto& dishwasher = Put("OrkShielder", {10, -10});
  const auto hit = [&] {
    dishwasher.Damage({});
    Run(1.1);
  };
  Attack();
  Run(4);
  const auto bottles = World::FindAll<ShieldGenerator>();
  ASSERT_EQ(bottles.size(), 2);
  for (ShieldGenerator* each : bottles) {
    for (int i = 0; i < 3; ++i) hit();
    EXPECT_FALSE(dishwasher.isDead);
    each->Damage({});
  }
  Run(2);
  hit();
  EXPECT_FALSE(dishwasher.isDead);
  hit();
  EXPECT_TRUE(dishwasher.isDead);
}

TEST_F(EnemiesTest, OrkHasNoBubbleIfHisGeneratorsBreakFirst) {
  auto& dishwasher = Put("OrkShielder", {10, -10});
  Attack();
  for (ShieldGenerator* each : World::FindAll<ShieldGenerator>()) each->Damage({});
  Run(8);
  dishwasher.Damage({});
  Run(1.1);
  dishwasher.Damage({});
  EXPECT_TRUE(dishwasher.isDead);
}

TEST_F(EnemiesTest, OrkFightsOnWithoutHisBubble) {
  Put("OrkShielder", {0, -10});
  Attack();
  const int health = Player().healthPoints;
  for (int i = 0; i < 60 && Player().healthPoints == health; ++i) Run(0.5);
  const int scrubbed = Player().healthPoints;
  ASSERT_LT(scrubbed, health);
  for (ShieldGenerator* each : World::FindAll<ShieldGenerator>()) each->Damage({});
  Run(10);
  EXPECT_LT(Player().healthPoints, scrubbed);
}

TEST_F(EnemiesTest, OrkRunsOnceHisBubbleHasBurstAndStopsInFrontOfThePostman) {
  auto& dishwasher = Put("OrkShielder", {10, -10});
  Attack();
  Run(4);
  for (ShieldGenerator* each : World::FindAll<ShieldGenerator>()) each->Damage({});
  Run(9);
  EXPECT_LT(Player().healthPoints, 100);
  EXPECT_GT(dishwasher.Object().Position().x, holder->Object().Position().x + 5);
}

TEST_F(EnemiesTest, FlamesHurtAnOrkInHisBubbleAndTheNextHitKills) {
  auto& dishwasher = Put("OrkShielder", {10, -10});
  Attack();
  Run(4);
  dishwasher.OnChildParticleHit(dishwasher.Object());
  Run(3);
  EXPECT_FALSE(dishwasher.isDead);
  dishwasher.Damage({});
  EXPECT_TRUE(dishwasher.isDead);
  Run(1.5);
  EXPECT_TRUE(World::FindAll<EnemyShield>().empty()) << "the bubble must burst when the ork dies";
}

TEST_F(EnemiesTest, HoleInFrontOfAnOgreKillsHim) {
  auto& giant = Put("Giant", {10, -10});
  Explosion().DamageGround({5, -10});
  Run(4);
  EXPECT_TRUE(giant.isDead);
}

TEST_F(EnemiesTest, OgreSurvivesAFallingPlankButNotAnAnvil) {
  auto& giant = Put("Giant", {10, -10});
  const auto drop = [&](const TemplateName& piece) {
    Assets::Instantiate(piece, {.position = Vec2{10, 5}, .parent = &SceneObject::Create("Stage")})
        ->Get<Body>()
        ->Wake();
    Run(2);
  };
  drop("WoodPlank"_template);
  EXPECT_FALSE(giant.isDead);
  drop("Anvil"_template);
  EXPECT_TRUE(giant.isDead);
}

TEST_F(EnemiesTest, RobotSurvivesHolesAndPoisonButLosesItsShield) {
  auto& robot = Put("Robot", {10, -10});
  const Wounds& wounds = *robot.Get<Wounds>();
  robot.GetPoisoned();
  Explosion().DamageGround({5, -10});
  Run(4);
  EXPECT_EQ(wounds.Health(), 4);
  robot.Damage({.BossDamage = 3});
  EXPECT_EQ(wounds.Health(), 1);
  Run(0.1);
  EXPECT_FALSE(robot.GetInChildren<Figure>()->Part("shield"));
  Run(10);
  EXPECT_LT(robot.Object().Position().x, 8);  // the robot approaches
}

TEST_F(EnemiesTest, RobotReachesThePostmanAcrossTwoBarrels) {
  constexpr double barrels = 5.5, postmansBelly = 0.9;
  const Vec2 postman = holder->Object().Position();
  Floor(postman + Vec2{postmansBelly + barrels / 2, 1.5}, barrels).Get<BoxCollider>()->SetSize({barrels, 3});
  Put("Robot", {-12, -10});
  Attack();
  Run(15);
  EXPECT_LT(Player().healthPoints, 100);
}

TEST_F(EnemiesTest, HitInTheElementalsCraterCountsTwice) {
  auto& elemental = Put("GiantElemental", {10, -10});
  const SceneObject& crater = *elemental.Object().Find("Figure/head/Volcano");
  const Wounds& wounds = *elemental.Get<Wounds>();
  const auto healthAfter = [&](const DamageArgs& hit) {
    Strike(elemental, hit);
    Run(3);
    return wounds.Health();
  };
  EXPECT_EQ(healthAfter({.From = crater.Position()}), 6);  // no damage while the elemental sleeps
  Attack();
  Run(3);
  EXPECT_EQ(healthAfter({.From = crater.Position()}), 4);
  EXPECT_EQ(healthAfter({.Type = KillerType::Nuke, .From = crater.Position()}), 3);
  EXPECT_EQ(healthAfter({.From = elemental.Object().Position()}), 2);
}

TEST_F(EnemiesTest, ExplodingVolcanicShardAtAWeakSpotRemovesTheFlyingShards) {
  const struct {
    const char *kind, *spot;
  } cases[] = {{"GiantElemental", "Figure/head/Volcano"}, {"HauntedTree", "Figure/trunk"}};
  for (const auto& [kind, spot] : cases) {
    SCOPED_TRACE(kind);
    auto& giant = Put(kind, {10, -10});
    Attack();
    Run(3);
    const Vec2 there = giant.Object().Find(spot)->Position();
    const Ref<SceneObject> shard =
        Assets::Instantiate("VolcanicShard"_template, {.position = there + Vec2{0, 30}});
    shard->SetActive(true);
    const auto isLeftAfter = [&](DestructionType type, Vec2 place) {
      Explosion blast;
      blast.destructionType = type;
      blast.bossDamage = 0;
      blast.Burst(place);
      Run(0.1);
      return shard != nullptr;
    };
    EXPECT_TRUE(isLeftAfter(DestructionType::Regular, there));
    EXPECT_TRUE(isLeftAfter(DestructionType::StoneOnly, there - Vec2{5, 0}));
    EXPECT_FALSE(isLeftAfter(DestructionType::StoneOnly, there));
    giant.Object().DestroyNow();
  }
}

TEST_F(EnemiesTest, ElementalThatWasHitWhileCelebratingAttacksTheRevivedPostman) {
  auto& elemental = Put("GiantElemental", {10, -10});
  Attack();
  Run(4);
  Player().ReceiveDamage(1000, {}, nullptr);
  Run(1);
  elemental.Damage({});
  Run(10);
  holder->RespawnPlayer(false);
  Run(4);
  Player().healthPoints = 1000;
  Run(60);
  EXPECT_LT(Player().healthPoints, 1000);
}

TEST_F(EnemiesTest, OnlyTheCrystalOfTheSkeletonCanBeHurt) {
  auto& skeleton = Put("GiantSkeleton", {10, -10});
  const Animator& anim = *skeleton.GetInChildren<Animator>();
  const SceneObject& core = *skeleton.Object().Find("Figure/crystal/Core");
  const SceneObject& mouth = *skeleton.Object().Find("Figure/head/Mouth");
  const auto healthAfter = [&](const DamageArgs& hit) {
    Strike(skeleton, hit);
    return skeleton.Get<Wounds>()->Health();
  };
  EXPECT_EQ(healthAfter({.From = core.Position()}), 5);  // no damage while the skeleton lies in its pot
  Attack();
  Run(3.3);
  EXPECT_EQ(healthAfter({.From = skeleton.Object().Position()}), 5);
  EXPECT_FALSE(anim.InPose("interrupt"));
  EXPECT_EQ(healthAfter({.From = core.Position()}), 4);
  EXPECT_EQ(healthAfter({.From = core.Position()}), 4);  // too soon after the last hit to count
  Run(1.5);
  EXPECT_EQ(healthAfter({.Type = KillerType::Nuke, .From = skeleton.Object().Position()}), 3);
  Run(1.5);
  EXPECT_EQ(healthAfter({.From = mouth.Position()}), 3);
  EXPECT_FALSE(anim.InPose("interrupt"));  // a hit on closed teeth has no effect
  Run(2.4);
  EXPECT_EQ(healthAfter({.From = mouth.Position()}), 3);
  EXPECT_TRUE(anim.InPose("interrupt"));
  Run(1.5);
  healthAfter({.BossDamage = 3, .From = core.Position()});
  EXPECT_EQ(deaths, 1);
  Run(5);
  EXPECT_TRUE(anim.InPose("die"));
}

TEST_F(EnemiesTest, SkeletonSpitsOneThenTwoThenThreeBalls) {
  Put("GiantSkeleton", {10, -10});
  Player().healthPoints = 1000;
  Attack();
  std::vector<std::size_t> volleys;
  std::size_t flying = 0;
  for (int i = 0; i < 250; ++i) {
    Run(0.1);
    const std::size_t now = World::FindAll<EnemyFireball>().size();
    if (now > flying) volleys.push_back(now - flying);
    flying = now;
  }
  volleys.resize(4);
  EXPECT_EQ(volleys, (std::vector<std::size_t>{1, 2, 3, 1}));
}

TEST_F(EnemiesTest, OnlyTheTrunkOfTheTreeCanBeHurt) {
  auto& tree = Put("HauntedTree", {10, -10});
  const Vec2 trunk = tree.Object().Find("Figure/maw")->Position();
  const Vec2 pan = tree.Object().Find("Figure/pan/MuzzleRight")->Position();
  Attack();
  const auto healthAfter = [&](const DamageArgs& hit) {
    tree.Damage(hit);
    return tree.Get<Wounds>()->Health();
  };
  EXPECT_EQ(healthAfter({.From = pan}), 4);
  EXPECT_EQ(healthAfter({.From = trunk}), 3);
  EXPECT_EQ(healthAfter({.From = trunk}), 3);  // too soon after the last hit to count
  Run(1.5);
  EXPECT_EQ(healthAfter({.Type = KillerType::Nuke, .From = pan}), 2);
  Run(1.5);
  healthAfter({.Type = KillerType::Nuke, .BossDamage = 2, .From = pan});
  EXPECT_EQ(deaths, 1);
  Player().ReceiveDamage(1000, {}, nullptr);
  Run(3);
  // The tree is dead, so it doesn't celebrate the postman's death.
  EXPECT_TRUE(tree.GetInChildren<Animator>()->InPose("die"));
}

TEST_F(EnemiesTest, GiantsFightOnAfterManyHits) {
  for (const auto& [kind, spot] :
       {std::pair{"HauntedTree", "Figure/maw"}, {"GiantElemental", "Figure/head"}}) {
    SCOPED_TRACE(kind);
    auto& giant = Put(kind, {10, -10});
    giant.Get<Wounds>()->SetHealth(20);
    Attack();
    Run(4);
    const Vec2 there = giant.Object().Find(spot)->Position();
    for (int i = 0; i < 25; ++i) {
      giant.Damage({.From = there});
      Run(0.1);
    }
    EXPECT_LT(giant.Get<Wounds>()->Health(), 19);
    Run(5);
    Player().healthPoints = 1000;
    Run(40);
    EXPECT_LT(Player().healthPoints, 1000);
    giant.Object().DestroyNow();
  }
}

TEST_F(EnemiesTest, TreeWalksBackAndForthAndShootsAtEachStop) {
  auto& tree = Put("HauntedTree", {0, -10});  // half of the tree's path is left of the center
  Player().healthPoints = 1000;
  Attack();
  std::size_t shots = 0, flying = 0;
  double left = 0, right = 0;
  for (int i = 0; i < 400; ++i) {
    Run(0.1);
    const std::size_t now = World::FindAll<EnemyFireball>().size();
    if (now > flying) ++shots;
    flying = now;
    left = std::min(left, tree.Object().Position().x);
    right = std::max(right, tree.Object().Position().x);
  }
  EXPECT_GE(shots, 4);
  EXPECT_LT(left, -1);
  EXPECT_GT(left, -8);
  EXPECT_GT(right, 4);
  EXPECT_LT(right, 8);
}

TEST_F(EnemiesTest, SummonerLeavesAGuardAtEachPosition) {
  const Template summoner("Summoner", Json::parse(R"({"base": "GiantDemonWizard", "fields": {
    "Wounds": {"health": 3},
    "GiantWizardController": {"wizardType": "EnemySpawning", "positions": [[20, -10], [5, -10], [30, -10]]}
  }})"),
                          Assets::Template);
  auto& wizard = *Instantiate(summoner, {.position = Vec2{20, -10}}).Get<EnemyController>();
  Run(1);
  for (const double next : {5, 30}) {
    const double left = wizard.Object().Position().x;
    wizard.Damage({});
    Run(1);
    wizard.Damage({});  // no effect: the wizard has disappeared for a moment
    Run(3);
    EXPECT_NEAR(wizard.Object().Position().x, next, 0.1);
    EXPECT_TRUE(std::ranges::none_of(wizard.Object().GetAllInChildren<SpriteRenderer>(), Glares))
        << "the wizard must no longer blink after he has reappeared";
    EXPECT_NEAR(World::FindAll<Soldier>().back()->Object().Position().x, left, 0.5);
  }
  wizard.Damage({});
  EXPECT_TRUE(wizard.isDead);
  const auto guards = World::FindAll<Soldier>();
  EXPECT_EQ(guards.size(), 2);
  for (const Soldier* each : guards) EXPECT_TRUE(each->isDead);
}

TEST_F(EnemiesTest, TeleportPutsOutABurningWizard) {
  auto& wizard = Put("GiantDemonWizard", {20, -10});
  for (const int health : {3, 2}) {
    wizard.OnChildParticleHit(wizard.Object());
    EXPECT_EQ(wizard.Get<Wounds>()->Health(), health);
    Run(3);
    EXPECT_FALSE(wizard.isOnFire);
  }
}

TEST(LobAimTest, ShotLandsWhereRequested) {
  using enum LobAim::Landing;
  Random::Seed(2);
  for (const Vec2 target : {Vec2{-40, 0}, Vec2{-25, -12}, Vec2{30, 8}})
    for (const double arc : {8, 30}) {
      LobAim force{.accuracyError = 0};
      const Vec2 line = (target + Vec2{0, arc}).Normalized();
      const auto heightAtTarget = [&](LobAim::Landing landing) {
        const Vec2 velocity = line * force.CalculateForce(target, line, landing);
        return Physics2D::GetDisplacement(velocity, target.x / velocity.x, Physics::gravity).y - target.y;
      };
      EXPECT_NEAR(heightAtTarget(OnTarget), 0, 1e-6);
      force.accuracyError = 9;
      EXPECT_NEAR(heightAtTarget(OnTarget), 0, 2.01) << "slow shots must not miss by more than fast ones";
      EXPECT_GT(heightAtTarget(Far), 4) << "the shot must fly over the postman's head";
      const double before = heightAtTarget(Short);
      EXPECT_TRUE(before < -3 || before > 4)
          << "a fast shot must not land just before the postman, or it would roll into him";
    }
  LobAim far;
  EXPECT_NEAR(far.CalculateForce({-40, 50}, {-1, 0.1}, OnTarget), far.maxShootingForce, far.accuracyError);
}

TEST(LobAimTest, HitRateMatchesTheProbabilities) {
  Random::Seed(2);
  constexpr Vec2 target{-40, 0}, direction{-0.8, 0.6};
  const double exact = LobAim{.accuracyError = 0}.CalculateForce(target, direction);
  for (const int share : {0, 30, 100}) {
    LobAim force{.hitProbabilities = {share}};
    int hits = 0;
    for (int i = 0; i < 1000; ++i)
      hits += std::abs(force.CalculateForce(target, direction) - exact) <= force.accuracyError;
    EXPECT_NEAR(hits, 10 * share, 50);
  }
}

}  // namespace quill

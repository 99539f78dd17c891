#include "engine/anim/figure_file.h"
#include "engine/object/world.h"
#include "engine/physics/collider.h"
#include "engine/terrain/terrain.h"
#include "game/base/layer.h"
#include "game/play/hits/damage_args.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/level/enemy.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/pets/pet_controller.h"
#include "game/play/player/pets/postmans_duck.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class Giant final : public Enemy, public IDamageable {
 public:
  int hits = 0;
  int blockedHits = 0;  // hits that a shield absorbs
  HitResult Damage(const DamageArgs&) override { return ++hits, HitResult::Stopped; }
  int Health() const override { return 10 - std::max(0, hits - blockedHits); }
};

class PetsTest : public PlayerTest {
 protected:
  PetsTest() {
    Add<SoundManager>();
    level = &Add<LevelProgression>();
    level->_stages = {{}};
    level->IsInitialized = true;
    Enter();
  }
  PlayerProgress& Progress() const { return *PlayerProgress::Instance(); }

  Ref<SceneObject> Bring(const std::string& pet) const {
    SceneObject* made = Assets::Instantiate(pet);
    Run(0.1);
    LevelEvents::inPosition.Raise();
    Run(1);
    return made;
  }
  static void Kill(int enemies, double pause = 4) {
    for (int i = 0; i < enemies; ++i) {
      LevelEvents::enemyKilled.Raise();
      Run(pause);
    }
  }

  LevelProgression* level;
};

TEST_F(PetsTest, BeeAndBatHealThePostman) {
  const Ref<SceneObject> bee = Bring("Bee");
  Bring("Bat");
  Player().ReceiveDamage(40, {});
  Run(3);
  EXPECT_EQ(Player().healthPoints, 60);
  Player().ReceiveDamage(10, {});
  Run(6);
  EXPECT_EQ(Player().healthPoints, 100);
  EXPECT_FALSE(bee);
  Player().ReceiveDamage(50, {});
  Kill(3);
  EXPECT_EQ(Player().healthPoints, 50);
  Kill(1);
  EXPECT_EQ(Player().healthPoints, 60);
  Kill(4);
  EXPECT_EQ(Player().healthPoints, 70);
  Kill(8, 0);
  Run(4);
  EXPECT_EQ(Player().healthPoints, 90);
}

TEST_F(PetsTest, SomePetsFindManaGoldOrAmmunition) {
  Progress().SetCurrentMana(2);
  Bring("IceDragon");
  Bring("ToothFairy");
  Kill(5);
  EXPECT_EQ(Progress().CurrentMana(), 3);
  EXPECT_GE(Progress().Gold(), 5 * 2);
  EXPECT_LE(Progress().Gold(), 5 * 5);
  Kill(1, 0.5);
  const auto gold = Progress().Gold();
  Kill(1);  // dies during the tooth fairy's animation for the previous enemy
  EXPECT_GT(Progress().Gold(), gold);
  Kill(8, 0.1);
  Run(4);
  EXPECT_EQ(Progress().CurrentMana(), 5);

  const Ref<SceneObject> pigeon = Bring("Pigeon");
  Player().loadout->Ammo[0] = 1;
  Shoot({12, 0});
  holder->KillPlayer();  // the pigeon's rockets are kept for the postman's next life
  Run(5);
  EXPECT_FALSE(pigeon);
  holder->RespawnPlayer(false);
  Run(1);
  EXPECT_EQ(Player().loadout->Ammo[0], 2);
}

TEST_F(PetsTest, FrogCatchesShotsThatWouldHit) {
  const struct {
    TemplateName shot;
    Vec2 from, velocity;
  } shots[]{
      {"Arrow"_template, {20, 4}, {-40, 0}},
      {"EnemyCannonBall"_template, {20, 24}, {-28, -19}},  // from a mortar, over the postman's head
      {"EnemyCannonBall"_template, {14, 5}, {-25, 2}},     // from a nearby enemy
  };
  auto& giant = SceneObject::Create("Giant").Add<Giant>();
  const auto isHit = [&] {
    int hits = 0;
    for (const auto& each : shots) {
      Player().Heal();
      EnemyShot::Shoot(each.shot, Player().Object().Position() + each.from, each.velocity, 10, giant);
      Run(6);
      hits += Player().healthPoints < Player().startingHp;
    }
    return hits;
  };
  EXPECT_EQ(isHit(), std::ssize(shots));
  Bring("Frog");
  const int ammo = Player().loadout->Ammo[0];
  EXPECT_EQ(isHit(), 0);
  EXPECT_EQ(Player().loadout->Ammo[0], ammo + 1);
  // This arrow is too fast for the frog's tongue.
  EnemyShot::Shoot("Arrow"_template, Player().Object().Position() + Vec2{20, 4}, {-100, 0}, 10, giant);
  Run(1);
  EXPECT_EQ(Player().healthPoints, Player().startingHp - 10);
  EXPECT_TRUE(PetController::Instance()->CanHelpWithoutAmmo());
  Player().loadout->SetWeapons({Progress().weaponsManager.ItemById(1)});
  EXPECT_FALSE(PetController::Instance()->CanHelpWithoutAmmo())
      << "the frog only finds rockets for another weapon";
}

// Until she arrives beside the postman, the duck waits in the middle of the stage.
TEST_F(PetsTest, DuckDoesNotShootBeforeSheArrives) {
  auto& giant = SceneObject::Create("Giant").Add<Giant>();
  giant.Object().SetPosition({5, 0});
  level->AddEnemy(giant);
  const SceneObject* duck = Assets::Instantiate("Duck"_template);
  Run(5);
  EXPECT_EQ(giant.hits, 0);
  LevelEvents::inPosition.Raise();
  giant.Object().SetPosition(duck->Position() + Vec2{5, 0});
  Run(3);
  EXPECT_GT(giant.hits, 0);
}

TEST_F(PetsTest, DuckShootsPastGunsButNotThroughWalls) {
  Bring("Duck");
  const Vec2 place = Player().Object().Position() + Vec2{30, 0};
  auto& gunner = *Assets::Instantiate("Cannoneer"_template, {.position = place})->Get<Enemy>();
  level->AddEnemy(gunner);
  SceneObject& wall = *Assets::Instantiate("WoodCrate"_template, {.position = place - Vec2{8, 0}});
  wall.SetLocalScale({1, 4});
  Kill(1);
  EXPECT_FALSE(gunner.isDead);
  wall.DestroyNow();
  Kill(1);
  EXPECT_TRUE(gunner.isDead);
}

// Jellies disappear as soon as they die, for example when one rocket kills the last two.
TEST_F(PetsTest, DuckKeepsFightingAfterHerTargetDisappeared) {
  Bring("Duck");
  const auto comeClose = [this]() -> Giant& {
    auto& giant = SceneObject::Create("Giant").Add<Giant>();
    giant.Object().SetPosition(PetController::Instance()->Object().Position() + Vec2{5, 0});
    level->AddEnemy(giant);
    return giant;
  };
  Giant& first = comeClose();
  Run(0.1);  // she draws her gun
  first.Object().DestroyNow();
  Run(3);
  const Giant& second = comeClose();
  Run(3);
  EXPECT_GT(second.hits, 0);
}

// A stroke that a shield absorbs doesn't count.
TEST_F(PetsTest, ReaperLeavesAfterOneEffectiveStroke) {
  const Ref<SceneObject> reaper = Bring("Reaper");
  auto& giant = SceneObject::Create("Giant").Add<Giant>();
  giant.blockedHits = 1;
  for (int i = 0; i < 3; ++i) {
    Player().ReceiveDamage(1, {}, &giant);
    Run(5);
  }
  EXPECT_EQ(giant.hits, 2);
  EXPECT_FALSE(reaper);
}

TEST_F(PetsTest, ReaperAttacksEnemiesWhoseExplosiveShotsHurtThePostman) {
  for (const TemplateName& shot : {"HelicopterRocket"_template, "EnemyExplosiveCannonBall"_template}) {
    Bring("Reaper");
    auto& giant = SceneObject::Create("Giant").Add<Giant>();
    EnemyShot::Shoot(shot, Player().Object().Position() + Vec2{4, 3}, {-1, 0}, 5, giant);
    Run(6);
    EXPECT_EQ(giant.hits, 1) << shot;
  }
}

TEST_F(PetsTest, ReaperReachesMovingEnemies) {
  const Ref<SceneObject> reaper = Bring("Reaper");
  auto& giant = SceneObject::Create("Giant").Add<Giant>();
  Player().ReceiveDamage(1, {}, &giant);
  Run(0.6);
  giant.Object().SetPosition({9, 2});
  Run(0.75);
  EXPECT_EQ(giant.hits, 1);
  EXPECT_LT(Distance(reaper->Position(), giant.Middle()), 0.5);
}

TEST_F(PetsTest, ReaperTurnsAroundForTheNextStroke) {
  const Ref<SceneObject> reaper = Bring("Reaper");
  auto& giant = SceneObject::Create("Giant").Add<Giant>();
  giant.blockedHits = 1;
  for (int i = 0; i < 2; ++i) {
    Player().ReceiveDamage(1, {}, &giant);
    Run(1.5);
  }
  EXPECT_EQ(giant.hits, 2);
  EXPECT_LT(Distance(reaper->Position(), giant.Middle()), 0.5);
}

TEST_F(PetsTest, ReaperReturnsHomeAfterTurningAroundOften) {
  const Ref<SceneObject> reaper = Bring("Reaper");
  const Vec2 home = reaper->Position();
  auto& giant = SceneObject::Create("Giant").Add<Giant>();
  giant.blockedHits = 3;
  for (int i = 0; i < 3; ++i) {
    Player().ReceiveDamage(1, {}, &giant);
    Run(1.5);
  }
  Run(2);
  EXPECT_EQ(giant.hits, 3);
  EXPECT_LT(Distance(reaper->Position(), home), 0.1);
}

TEST_F(PetsTest, ReaperFollowsToTheNextStageFromAnywhere) {
  const Ref<SceneObject> reaper = Bring("Reaper");
  auto& giant = SceneObject::Create("Giant").Add<Giant>();
  giant.blockedHits = 1;
  Player().ReceiveDamage(1, {}, &giant);
  Run(1.5);  // the reaper turns back
  level->_stages = {{}, {.cameraXPosition = 50}};
  level->PassStage(1);
  LevelEvents::inPosition.Raise();
  Run(3);
  EXPECT_NEAR(reaper->Position().x, 50 - 30 - 3.5, 0.1);
}

TEST_F(PetsTest, PhoenixNeedsThreeMana) {
  for (const bool hasMana : {false, true}) {
    const Ref<SceneObject> phoenix = Bring("Phoenix");
    Progress().SetCurrentMana(hasMana ? 3 : 2);
    holder->KillPlayer();
    Run(2.9);  // shortly before a revival would be offered
    EXPECT_EQ(Player().isDead, !hasMana);
    EXPECT_EQ(Progress().CurrentMana(), hasMana ? 0 : 2);
    if (phoenix) phoenix->DestroyNow();
    if (!hasMana) holder->RespawnPlayer(false);
    Run(3);
    Player().GOD_MODE = {};
    holder->hasDied = false;
  }
  EXPECT_EQ(Player().startingHp, 50);
}

TEST_F(PetsTest, PetClimbsOntoGroundThatARevivalRestores) {
  const SceneObject& pet = *Bring("Lizard");
  const double height = pet.Position().y;
  Terrain::ApplyStamp({}, pet.Position(), {16, 16}, 0, StampMode::Cut, Layer::allGround);
  Run(1);
  EXPECT_LT(pet.Position().y, height - 2);
  holder->KillPlayer();
  holder->RespawnPlayer(false);
  Run(1);
  EXPECT_NEAR(pet.Position().y, height, 0.1);
}

TEST_F(PetsTest, DuckComesAlongIfThePlayerHasNoPet) {
  PetController::Spawn();
  Run(0.1);
  LevelEvents::inPosition.Raise();
  Run(1);
  const auto ducks = World::FindAll<PostmansDuck>();
  ASSERT_EQ(ducks.size(), 1u);
  const Animator& duck = *ducks[0]->GetInChildren<Animator>();
  Press({});
  Pull({-12, 0});
  EXPECT_TRUE(duck.IsInState("Cover"));
  Release({-12, 0});
  EXPECT_TRUE(duck.IsInState("Shot"));
  Run(10);
  Press({});
  Pull({-12, 0});
  Input::CancelAllTouches();  // as for an incoming call
  Run(1);
  EXPECT_FALSE(duck.IsInState("Cover"));
  Player().ReceiveDamage(1, {}, holder);
  EXPECT_TRUE(duck.IsInState("Panic"));
  holder->KillPlayer();
  Run(3);
  EXPECT_TRUE(duck.IsInState("Lost"));
  holder->RespawnPlayer(false);
  Run(3);
  EXPECT_FALSE(duck.IsInState("Lost")) << "she must stop mourning when the postman is revived";

  ducks[0]->Object().DestroyNow();
  Progress().Equip(Progress().petsManager.ItemById(1), true);
  PetController::Spawn();
  EXPECT_TRUE(World::FindAll<PostmansDuck>().empty());
}

// The duck must not change the course of a level. So she has no colliders and only one clip per state: a
// choice between clips would use the level's random numbers.
TEST_F(PetsTest, AccompanyingDuckIsOnlyCosmetic) {
  EXPECT_FALSE(Bring("PostmansDuck")->GetInChildren<Collider>(true));
  for (const AnimatorLayer& layer : FigureFile::Load("postmans-duck")->layers)
    for (const AnimatorState& state : layer.states) EXPECT_LE(state.clips.size(), 1u) << state.name;
}

}  // namespace quill

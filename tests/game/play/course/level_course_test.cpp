#include "engine/frame.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/time/main_thread.h"
#include "game/base/tags.h"
#include "game/play/course/collectible.h"
#include "game/play/devices/traps/fuse.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/level/level_events.h"
#include "game/play/player/skills/skill_activator.h"
#include "game/play/shots/projectile.h"
#include "game/play/structures/wood_barricade.h"
#include "game/play/view/camera_controller.h"
#include "game/profile/progress/level_result.h"
#include "game/profile/progress/level_series.h"
#include "game/ui/panels/pop_up.h"
#include "game/ui/scenes/fade_manager.h"
#include "tests/game/play/display/level_ui_test.h"

namespace quill {
namespace {

class Patient final : public EnemyController {
  void Init() override {}
  void PlayDeath(const DamageArgs&) override {}
};

TEST_F(LevelUiTest, NoShotsAreOfferedWhileFireOrPoisonMayStillKill) {
  Open();
  auto& patient = Add<Patient>();
  level->AddEnemy(patient);
  int offers = 0;
  LevelEvents::shotsRequested.Add(level, [&](Weapon*) { ++offers; });
  Player().loadout->Ammo = {};
  patient.isPoisoned = true;
  Run(4);
  EXPECT_EQ(offers, 0);
  patient.isPoisoned = false;
  SceneObject& plank = *Assets::Instantiate("WoodPlank"_template);
  plank.Get<Body>()->SetKind(BodyType::Static);
  plank.Get<WoodBarricade>()->BurnWood();
  Run(3);
  EXPECT_EQ(offers, 0);
  plank.Destroy();
  const Ref<Fuse> fuse =
      Assets::Instantiate("Dynamite"_template, {.position = Vec2{0, 60}})->GetInChildren<Fuse>();
  Run(0.1);
  fuse->SetOnFire({5, 60});
  Run(4);
  EXPECT_TRUE(fuse);
  EXPECT_EQ(offers, 0);
  fuse->Object().Destroy();
  Run(2.5);
  EXPECT_EQ(offers, 1);
}

TEST_F(LevelUiTest, VictoryCountsEvenIfTheAppIsClosedInTheBackground) {
  Open();
  const auto hide = [](bool hidden) {
    World::Broadcast(Hook::Pause, [hidden](Component& each) { each.OnPause(hidden); });
  };
  level->levelEnded = true;
  hide(true);
  hide(false);
  ApplyPendingWin();
  EXPECT_EQ(LevelSeries::islands.HighestWon(), 0)
      << "the win must not be applied early if the player has returned to the level";
  hide(true);
  EXPECT_EQ(ApplyPendingWin().value().number, 1);  // as the next start of the game does
  EXPECT_EQ(LevelSeries::islands.HighestWon(), 1);
}

TEST_F(LevelUiTest, LeavingWhileTheBossFallsCountsAsOneWin) {
  Open(1);
  auto& boss = Add<Patient>();
  level->AddEnemy(boss);
  for (const bool isFalling : {false, true}) {
    if (isFalling) LevelEvents::bossDied.Raise();
    boss.isDead = isFalling;
    const auto before = Progress().Gold();
    FadeManager::OnFadeIn.Raise();
    const auto paid = Progress().Gold() - before;
    FadeManager::OnFadeIn.Raise();  // the screen may fade a second time, as after an ad
    EXPECT_EQ(LevelSeries::islands.HighestWon(), isFalling);
    EXPECT_EQ(paid > 0, isFalling);
    EXPECT_EQ(Progress().Gold(), before + paid);
  }
}

TEST_F(LevelUiTest, NoShotsAreOfferedWhileAShotStillBounces) {
  Open();
  level->AddEnemy(Add<Patient>());
  int offers = 0;
  LevelEvents::shotsRequested.Add(level, [&](Weapon*) { ++offers; });
  Player().loadout->Ammo = {};
  for (const TemplateName& kind : {"BountyBullet"_template, "MagicFireball"_template}) {
    const Ref<SceneObject> ball = Assets::Instantiate(kind, {.active = true});
    ball->Get<Projectile>()->Shoot({0.05, 1}, 75);
    Run(12);
    EXPECT_TRUE(ball) << kind;
    EXPECT_EQ(offers, 0) << kind;
    if (ball) ball->Destroy();
  }
  Run(2.5);
  EXPECT_EQ(offers, 1);
}

// The player casts the storm some seconds after the last shot. Its clouds appear later, when the view has
// zoomed out.
TEST_F(LevelUiTest, NoShotsAreOfferedWhileAStormIsComing) {
  PlayedLevel::Begin({.number = 5});
  Skill& storm = *Progress().skillsManager.Find(&Skill::skillType, SkillType::ThunderStorm);
  Progress().Give({.items = {&storm}, .equips = true});
  Open();
  camera->Object().Add<CameraController>();
  level->AddEnemy(Add<Patient>());
  int offers = 0;
  LevelEvents::shotsRequested.Add(level, [&](Weapon*) { ++offers; });
  Player().loadout->Ammo = {};
  Run(4);
  CameraController::ZoomOutForSkill(1, [] {});
  Run(0.5);
  Add<SkillActivator>().ActivateSkill(storm);
  Progress().SetCurrentMana(0);
  Run(2);
  EXPECT_EQ(offers, 0);
}

TEST_F(LevelUiTest, HudStaysHiddenAfterOfferedShotsAreDeclined) {
  Open();
  level->AddEnemy(Add<Patient>());
  Player().loadout->Ammo = {};
  Run(12);
  PopUp::Topmost()->ClosePopup();
  RunFrame(frame);
  EXPECT_EQ(level->defeat, Defeat::NoShots);
  EXPECT_FALSE(LevelUI::Instance()->IsMenuShown());
}

TEST_F(LevelUiTest, IdlePetDoesNotPreventDefeat) {
  Progress().Equip(Progress().petsManager.Find(&Pet::petType, std::string("Duck")), true);
  Open();
  level->AddEnemy(Add<Patient>());
  Player().loadout->Ammo = {};
  Run(12);
  PopUp::Topmost()->ClosePopup();  // declines the offer of shots
  Run(40);
  Player().ReceiveDamage(1, {});
  Run(50);
  EXPECT_FALSE(level->gameEnded);
  Run(20);
  EXPECT_EQ(level->defeat, Defeat::NoShots);
}

// If the pause menu and the offer opened together, neither could be closed.
TEST_F(LevelUiTest, OfferMadeInTheSameFrameAsAPauseOpensAfterThePause) {
  Open();
  int offers = 0;
  LevelEvents::reviveOffered.Add(level, [&] { ++offers; });
  Player().ReceiveDamage(Player().healthPoints, {});
  Run(2.96);
  MainThread::Queue([this] { Click("PauseBtn"); });
  RunFrame(0.1);
  Run(1);
  EXPECT_EQ(offers, 0);
  Click("ResumeBtn");
  Run(0.1);
  EXPECT_EQ(offers, 1);
}

// The postman dies together with the last enemy, the player taps, and the phoenix revives the postman.
TEST_F(LevelUiTest, RevivedPostmanCanLeaveAClearedStage) {
  Open();
  bool isOpen = false;
  LevelEvents::wayOpened.Add(level, [&](bool) { isOpen = true; });
  auto& patient = Add<Patient>();
  level->AddEnemy(patient);
  Player().ReceiveDamage(Player().healthPoints, {});
  patient.isDead = true;
  patient.enemyDied.Raise();
  Press({});
  Release({});
  Run(1.5);
  EXPECT_FALSE(isOpen);
  holder->RespawnPlayer(true);
  Run(6);
  EXPECT_TRUE(isOpen);
}

// The player already pulls while the revived postman falls from the sky.
TEST_F(LevelUiTest, PullBeganDuringThePhoenixRevivalFires) {
  Open();
  level->AddEnemy(Add<Patient>());
  Player().ReceiveDamage(Player().healthPoints, {});
  Run(1.6);
  holder->RespawnPlayer(true);
  Run(1);
  const int shots = Player().loadout->Ammo[0];
  const Vec2 pull{-12, -8};
  Press({});
  Pull(pull);
  Run(1);
  Release(pull);
  EXPECT_EQ(Player().loadout->Ammo[0], shots - 1);
}

// Before the last stage, only shots keep the postman waiting. Other falling objects may still take the star
// while he moves on.
TEST_F(LevelUiTest, PostmanWaitsWhileAStarMayStillBeCollected) {
  Open();
  bool isOpen = false;
  LevelEvents::wayOpened.Add(level, [&](bool) { isOpen = true; });
  SceneObject& stage = SceneObject::Create("Stage");
  level->_stages[0].stageParent = stage;
  const SceneObject* star =
      Assets::Instantiate("LevelStar"_template, {.position = Vec2{-40, 60}, .parent = &stage});
  SceneObject::Create("Stone").Add<Body>().SetVelocity({20, 0});
  level->stageEnded = true;
  for (const auto& [isShot, isLast] : {std::pair{false, false}, {false, true}, {true, false}, {true, true}}) {
    if (isShot && !isLast)
      Assets::Instantiate("MagicFireball"_template, {.active = true})
          ->Get<Projectile>()
          ->Shoot({0.05, 1}, 75);
    isOpen = false;
    level->levelEnded = isLast;
    LevelEvents::stageCleared.Raise();
    Press({});
    Run(0.1);
    Release({});
    Run(0.5);
    EXPECT_EQ(isOpen, !isShot && !isLast) << isShot << isLast;
  }
  star->Get<StarCollectible>()->PickUp();
  Run(0.1);
  EXPECT_TRUE(isOpen);
}

TEST_F(LevelUiTest, EarthThatLeavesTheStageIsRemovedOnlyIfItIsLoose) {
  Open();
  Assets::Instantiate("ObjectDestroyer"_template);
  for (const BodyType kind : {BodyType::Kinematic, BodyType::Dynamic}) {
    SceneObject& earth = SceneObject::Create("Earth");
    earth.tag = Tags::Ground;
    earth.Add<Body>().SetKind(kind);
    earth.Add<BoxCollider>();
    Run(0.1);
    EXPECT_EQ(earth.ActiveSelf(), kind == BodyType::Kinematic);
  }
}

}  // namespace
}  // namespace quill

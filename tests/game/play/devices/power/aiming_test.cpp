#include "engine/anim/animator.h"
#include "engine/frame.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/play/devices/power/fan_controller.h"
#include "game/play/hits/flight.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/skills/skill_activator.h"
#include "game/play/shots/projectile.h"
#include "game/play/view/camera_controller.h"
#include "game/profile/progress/played_level.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class AimingTest : public PlayerTest {
 protected:
  AimingTest() {
    PlayerWeapon::Shot.Clear();
    PlayerWeapon::Shot.Add([this](SceneObject* fired) {
      if (shot) return;  // another shot of the same volley
      shot = fired;
      velocity = fired->Get<Body>()->Velocity();
    });
  }
  ~AimingTest() override { PlayerWeapon::Shot.Clear(); }

  std::vector<Vec2> Dots() const {
    std::vector<Vec2> dots;
    const SceneObject* path = World::FindObject("Path");  // null while the path is hidden
    if (!path) return dots;
    for (const SceneObject* each : path->Children())
      if (each->ActiveSelf()) dots.push_back(each->Position());
    return dots;
  }

  void ExpectShotsOnTheDots(int aims) {
    const ScopedHold protection = Player().GOD_MODE.Acquire();
    for (int i = 0; i < aims; ++i) {
      SCOPED_TRACE(i);
      Player().loadout->Ammo[0] = 1;
      const Vec2 from{Random::Range(-20.0, 20.0), Random::Range(-8.0, 8.0)};
      const Vec2 pull = FromAngle(Random::Range(-15.0, 89.0)) * Random::Range(6.6, 14.0);
      Press(from);
      // Flicks and slow pulls: the postman may still be turning when the finger is lifted.
      const int steps = Random::Range(1, 20);
      for (int step = 1; step <= steps; ++step) Pull(from - pull * (static_cast<double>(step) / steps));
      const std::vector<Vec2> dots = Dots();

      shot = nullptr;
      Release(from - pull);
      for (int step = 0; step < 50 && !shot; ++step) RunFrame(frame);  // some weapons fire with a delay
      ASSERT_GT(dots.size(), 2u);
      ASSERT_TRUE(shot);

      std::vector<double> misses(dots.size(), 100);
      for (int step = 0; step < 80 && shot && shot->ActiveInHierarchy(); ++step) {
        for (std::size_t dot = 0; dot < dots.size(); ++dot)
          misses[dot] = std::min(misses[dot], Distance(dots[dot], shot->Position()));
        RunFrame(frame);
      }
      // The path ends where the shot's surface touches something, so its center doesn't reach the last dot.
      for (std::size_t dot = 0; dot + 1 < dots.size(); ++dot) EXPECT_LT(misses[dot], 0.15) << dot;
      for (SceneObject* each : std::vector<SceneObject*>(World::Roots()))
        if (each->Get<Projectile>()) each->Destroy();  // old shots would be in the way of the next one
      Run(Player().loadout->HeldWeapon()->kickTime + 0.5);
    }
  }

  Ref<SceneObject> shot;
  Vec2 velocity;  // velocity of the shot when it was fired
};

TEST_F(AimingTest, ShotFollowsTheDottedPath) {
  Enter();
  ExpectShotsOnTheDots(200);
}

TEST_F(AimingTest, ShotsOfAllWeaponsFollowTheDottedPath) {
  Enter();
  for (Weapon& each : PlayerProgress::Instance()->weaponsManager.Items) {
    // Beams have no path, and the party popper bursts long before the end of its path.
    if (each.projectileInPool.empty() || each.weaponType == "MultiShotLauncher"_template) continue;
    SCOPED_TRACE(each.name);
    Player().loadout->SetWeapon(0, &each);
    ExpectShotsOnTheDots(100);
  }
}

TEST_F(AimingTest, RicochetsInTheTowerFollowTheDottedPath) {
  PlayedLevel::Begin({.kind = PlayedLevel::Kind::Tower});
  Add<LevelProgression>().IsInitialized = true;
  SceneObject* room = Assets::Instantiate("TowerRoom"_template);
  Assets::Instantiate("Fixed_Cube"_template, {.position = Vec2{0, 8}, .angle = 23, .parent = room});
  Assets::Instantiate("Fixed_Triangle"_template, {.position = Vec2{10, -8}, .parent = room});
  Enter();
  ExpectShotsOnTheDots(100);
}

// An area in which shots are lifted, slowed down and blown forward.
class Gust final : public Component, public ShotDeflector {
 public:
  static void Describe(Type<Gust>&) {}
  void OnEnable() override { Register(); }
  void Deflect(Flight& flight) const override {
    if (std::abs(flight.position.x) > 10) return;
    flight.velocity += {0.2, 0.6};
    flight.effectiveGravityScale = -flight.gravityScale;
    flight.effectiveDrag = 1;
  }
};

TEST_F(AimingTest, DevicesDeflectTheShotAndItsDottedPathAlike) {
  Add<LevelProgression>().IsInitialized = true;
  Add<Gust>();
  struct Place {
    const char* kind;
    Vec2 at;
    double angle = 0;
  };
  for (const Place& each : std::vector<Place>{{"PowerFan1", {-18, -9}},
                                              {"SkullFan1", {-16, 12}, 180},
                                              {"LavaFan", {12, 2}, 90},
                                              {"Trampoline", {-3, -4}, 30},
                                              {"Trampoline", {8, 6}, 100},
                                              {"Geyser", {22, -10}},
                                              {"Water", {0, -5}}})
    Assets::Instantiate(std::string(each.kind), {.position = each.at, .angle = each.angle});
  for (FanController* each : World::FindAll<FanController>()) {
    each->canBeDestroyed = false;
    each->CancelInvokes();  // keeps geysers erupting
  }
  Enter();
  ExpectShotsOnTheDots(100);
}

TEST_F(AimingTest, WindAndTrampolinesDoNotDeflectBombsOfSkills) {
  Add<LevelProgression>().IsInitialized = true;
  Assets::Instantiate("PowerFan1"_template, {.position = Vec2{-8, 20}, .angle = 90});
  Assets::Instantiate("Trampoline"_template, {.position = Vec2{0, 5}});
  Run(0.1);
  for (const std::string kind :
       {"NukeSkillBomb", "BombarderBomb", "Meteorite", "SmallMeteorite", "BunkerBomb"}) {
    const Ref<SceneObject> bomb = Assets::Instantiate(kind, {.position = Vec2{0, 35}});
    bomb->SetActive(true);
    bomb->Get<Projectile>()->Shoot({0, -1}, 30);
    for (int step = 0; step < 60 && bomb; ++step) {
      EXPECT_LT(std::abs(bomb->Position().x), 0.01) << kind;
      EXPECT_LT(bomb->Get<Body>()->Velocity().y, 0) << kind;
      RunFrame(frame);
    }
    if (bomb) bomb->DestroyNow();
  }
}

TEST_F(AimingTest, MiniNukeFliesThroughTrampolines) {
  Add<LevelProgression>().IsInitialized = true;
  Assets::Instantiate("Trampoline"_template, {.position = Vec2{0, 5}});
  Run(0.1);
  SceneObject& bomb = *Assets::Instantiate("Mini_Nuke"_template, {.position = Vec2{0, 15}});
  std::array<Vec2, 25> path;
  ShootingManager::DrawTrajectory(
      path, {.start = {0, 15}, .velocity = {0, -30}, .gravityScale = 2, .layer = bomb.Layer()});
  EXPECT_LT(path.back().y, 0);
  bomb.SetActive(true);
  bomb.Get<Projectile>()->Shoot({0, -1}, 30);
  Run(0.5);
  EXPECT_LT(bomb.Position().y, 0);
}

TEST_F(AimingTest, TrampolineOnTheGroundThrowsFastShotsBack) {
  Add<LevelProgression>().IsInitialized = true;
  SceneObject& level = SceneObject::Create("Level");
  Assets::Instantiate("Earth"_template, {.parent = &level});
  const SceneObject& trampoline =
      *Assets::Instantiate("Trampoline"_template, {.position = Vec2{0, -9.45}, .parent = &level});
  const auto& cloth = *trampoline.GetInChildren<Animator>();
  Run(0.1);
  for (const TemplateName& kind :
       {"RegularRocket"_template, "MiniGun_Bullet"_template, "DoomProjectile"_template})
    for (double height = 5; height < 6; height += 0.1) {
      const Ref<SceneObject> shot = Assets::Instantiate(kind, {.position = Vec2{0, height}});
      shot->SetActive(true);
      shot->Get<Projectile>()->Shoot({0, -1}, 45);
      Run(0.5);
      ASSERT_TRUE(shot) << kind << " " << height;
      EXPECT_GT(shot->Get<Body>()->Velocity().y, 0) << kind << " " << height;
      EXPECT_NE(cloth.GetInteger("state"), 0) << kind << " " << height;  // it swings
      shot->DestroyNow();
    }
}

TEST_F(AimingTest, PullSetsDirectionAndSpeed) {
  struct Case {
    const char* name;
    Vec2 pull;
    Vec2 velocity;  // zero: no shot
  };
  const Case cases[] = {
      {"a pull that is too short", {6, 0}, {}},
      {"the shortest pull that shoots", {6.1, 0}, {20.13, 0}},
      {"a pull beyond the maximum speed", {30, 0}, {39.9, 0}},
      {"a forward pull, of which only the height counts", {-5, 10}, {0, 33}},
      {"a level forward pull", {-20, 0}, {}},
  };
  Enter();
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    const int ammo = Player().loadout->Ammo[0];
    shot = nullptr;
    Press({});
    Pull(-each.pull);
    EXPECT_EQ(Dots().empty(), each.velocity == Vec2());
    velocity = {};
    Release(-each.pull);
    EXPECT_LT(Distance(velocity, each.velocity), 0.01);
    EXPECT_EQ(Player().loadout->Ammo[0], ammo - (each.velocity == Vec2() ? 0 : 1));
    EXPECT_TRUE(Dots().empty());
    Run(0.5);
  }
}

TEST_F(AimingTest, ZoomDoesNotChangeTheShot) {
  Enter();
  camera->Object().Add<CameraController>().EnterLevel(0, 0);
  const Vec2 from{900, 500}, to{700, 650};  // pixels
  const auto fire = [&] {
    Input::FeedDown(0, from);
    RunFrame(frame);
    Input::FeedMove(0, to);
    RunFrame(frame);
    Input::FeedUp(0, to);
    Run(0.5);
    return velocity;
  };
  const Vec2 before = fire();
  camera->size *= 1.5;
  EXPECT_LT(Distance(fire(), before), 0.01);
  EXPECT_GT(before.Length(), 20);
}

TEST_F(AimingTest, QuickShotAfterACelebrationStartsAtTheLoweredMuzzle) {
  Enter();
  const auto fire = [&] {
    shot = nullptr;
    Shoot({15, 0});
    return shot->Position();
  };
  const Vec2 atRest = fire();
  Run(1);
  Player().ShowPose(PlayerController::State::victory2);
  Run(1);
  Player().ShowPose(PlayerController::State::idle);
  EXPECT_LT(Distance(fire(), atRest), 0.1);
}

TEST_F(AimingTest, PullLineStaysUnderTheFingerWhileTheViewMoves) {
  Enter();
  Press({});
  Pull({-10, 0});
  const Vec2 finger = camera->ToScreen({-10, 0});
  Tween::Move(camera->Object(), {20, 0}, 1);
  Run(0.5);
  EXPECT_LT(Distance(camera->ToScreen(World::FindObject("PullEnd")->Position()), finger), 1);
}

TEST_F(AimingTest, PullThatBeginsBeforeShootingIsEnabledCounts) {
  Enter();
  ScopedHold gate = ShootingManager::DisableShooting();
  Press({});
  Pull({-5, 0});
  EXPECT_TRUE(Dots().empty());
  gate.Release();
  camera->Object().SetPosition({20, 0});  // the view has moved on to the next stage
  Touch(Input::FeedMove, {10, 0});
  EXPECT_FALSE(Dots().empty());
  Release({10, 0});
  EXPECT_TRUE(shot);
}

TEST_F(AimingTest, PullReleasedWhileShootingIsDisabledIsDiscarded) {
  Enter();
  Press({});
  Pull({-10, 0});
  const ScopedHold gate = ShootingManager::DisableShooting();  // happens when the other hand uses a skill
  Release({-10, 0});
  EXPECT_TRUE(Dots().empty());
}

TEST_F(AimingTest, CannotShootWhenOutOfAmmunitionOrPausedOrDisabled) {
  Enter();
  const int ammo = Player().loadout->Ammo[0];
  ScopedHold gate = ShootingManager::DisableShooting();
  Shoot({10, 2});
  EXPECT_EQ(Player().loadout->Ammo[0], ammo);
  gate.Release();
  ScopedHold pause = Time::Stop();
  Shoot({10, 2});
  EXPECT_EQ(Player().loadout->Ammo[0], ammo);
  pause.Release();
  Shoot({10, 2});
  EXPECT_EQ(Player().loadout->Ammo[0], ammo - 1);
  Player().loadout->Ammo[0] = 0;
  Shoot({10, 2});
  EXPECT_EQ(Player().loadout->Ammo[0], 0);
}

TEST_F(AimingTest, PathOfPenetratingShotsContinuesBehindAPlank) {
  SceneObject& plank = *Assets::Instantiate("WoodPlank"_template, {.position = Vec2{0, 20}, .angle = 90});
  RunFrame(frame);
  Vec2 points[50];
  ShotPath path{{-20, 20}, {40, 0}, 0, 0.3};
  EXPECT_LT(ShootingManager::DrawTrajectory(points, path), 50);
  path.layer = Layer::penetratingProjectile;
  EXPECT_EQ(ShootingManager::DrawTrajectory(points, path), 50);
  plank.DestroyNow();
}

TEST_F(AimingTest, PathEndsAtAnEdgeThatAFastShotGrazes) {
  for (const double x : {0.0, 0.2, 0.4, 0.6}) {
    SceneObject& post = SceneObject::Create("Post");
    post.SetPosition({x, 18.75});
    post.Add<BoxCollider>().SetSize({0.1, 2});
    Vec2 points[50];
    EXPECT_LT(ShootingManager::DrawTrajectory(points, {{-20, 20}, {40, 0}, 0, 0.3}), 50) << x;
    post.DestroyNow();
  }
}

TEST_F(AimingTest, SteadyHandsSkillShowsThePointOfImpact) {
  Storage::SetBool("IsAimOff", true);  // the setting doesn't affect the skill
  Enter();
  Skill steadyHands;
  steadyHands.skillType = SkillType::AimAssist;
  SceneObject::Create("Skills").Add<SkillActivator>().ActivateSkill(steadyHands);
  Press({0, 0});
  Pull({-9, -9});
  const SceneObject* mark = World::FindObject("Crosshair");
  ASSERT_TRUE(mark);
  EXPECT_GT(mark->Position().x, 30);
  EXPECT_LT(mark->Position().y, -8);
  EXPECT_TRUE(World::FindObject("scope"));
  Release({-9, -9});
  Run(0.1);
  EXPECT_FALSE(World::FindObject("scope"));
}

TEST_F(AimingTest, PathOfAGrenadeEndsWhereItExplodes) {
  Enter();
  Player().loadout->SetWeapons(
      {PlayerProgress::Instance()->weaponsManager.Find(&Weapon::weaponType, "GrenadeBazooka"_template)});
  holder->trajectory->ShowWholePath(true);
  Press({0, 0});
  Pull({-4, -13});
  const Vec2 mark = World::FindObject("Crosshair")->Position();
  Release({-4, -13});
  ASSERT_TRUE(shot);
  Vec2 last;
  for (; shot; RunFrame(frame)) last = shot->Position();
  EXPECT_LT(Distance(mark, last), 3);
}

TEST_F(AimingTest, GunIgnoresFurtherPullsWhileItWindsUp) {
  Enter();
  Player().loadout->SetWeapons({PlayerProgress::Instance()->weaponsManager.ItemById(12)});
  const int ammo = Player().loadout->Ammo[0];
  Shoot({10, 2});
  Run(0.3);
  Shoot({10, 2});
  EXPECT_EQ(Player().loadout->Ammo[0], ammo - 1);
  Run(4);
  Shoot({10, 2});
  EXPECT_EQ(Player().loadout->Ammo[0], ammo - 2);

  // The player buys another weapon before the gun has fired.
  Weapon* bought = PlayerProgress::Instance()->weaponsManager.ItemById(0);
  Player().loadout->ApplyNewWeapon({bought}, true, bought);
  Shoot({10, 2});
  EXPECT_EQ(Player().loadout->Ammo[0], bought->maxAmmo - 1);
}

TEST_F(AimingTest, TutorialPathMustPassBothTargets) {
  const Vec2 start{-28, -6}, targets[]{{13, 6}, {-4.7, 3.6}};
  const auto hits = [&](double degrees, double speed) {
    Vec2 points[100];
    const int count = ShootingManager::DrawTrajectory(points, {start, FromAngle(degrees) * speed, 2, 0.3});
    return ShootingManager::IsTutorialTargetHit(std::span(points, count), targets, 4);
  };
  EXPECT_TRUE(hits(35, 39.9));
  EXPECT_FALSE(hits(35, 30));
  EXPECT_FALSE(hits(60, 39.9));
  EXPECT_FALSE(ShootingManager::IsTutorialTargetHit({}, targets, 4));
}

TEST_F(AimingTest, TutorialOnlyAllowsShotsThroughItsTargets) {
  Enter();
  // The shots of the second weapon have a lower maximum speed.
  for (const TemplateName& type : {"BasicBazooka"_template, "GrenadeBazooka"_template}) {
    Player().loadout->SetWeapons(
        {PlayerProgress::Instance()->weaponsManager.Find(&Weapon::weaponType, type)});
    const int ammo = Player().loadout->Ammo[0];
    const auto shots = [&](double degrees) {
      Shoot(FromAngle(degrees) * 14);
      Run(2);
      return ammo - Player().loadout->Ammo[0];
    };
    holder->trajectory->RequireAimThrough({{-4.7, 3.6}, {13, 6}});
    EXPECT_EQ(shots(75), 0);
    EXPECT_EQ(shots(35), 1) << type;
    holder->trajectory->EndTeaching();
    EXPECT_EQ(shots(75), 2);
  }
}

}  // namespace quill

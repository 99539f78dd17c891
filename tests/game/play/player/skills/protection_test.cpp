#include "engine/physics/body.h"
#include "engine/terrain/terrain.h"
#include "game/play/level/level_events.h"
#include "game/play/player/skills/skill_activator.h"
#include "game/play/shots/enemy/arrow_controller.h"
#include "game/play/shots/enemy/wizard_bubble_projectile.h"
#include "game/play/shots/explosive_projectile.h"
#include "game/profile/progress/played_level.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class ProtectionTest : public PlayerTest {
 protected:
  void Cast(const std::string& skill) const {
    Assets::Instantiate(skill, {.position = Player().Object().Position() + Vec2{0, 3}});
  }
  bool IsFrozen() const { return holder->Get<Body>()->Kind() == BodyType::Static; }
};

TEST_F(ProtectionTest, GroundUnderThePostmanStaysFixedUntilShieldAndBoostHaveEnded) {
  Enter();
  Cast("EnergyShield");  // lasts 10 seconds
  Run(1);
  Cast("Boost");  // lasts 8 seconds
  Run(8.2);
  EXPECT_FALSE(Player().GOD_MODE);
  EXPECT_TRUE(IsFrozen());
  Run(2);
  EXPECT_FALSE(IsFrozen());
}

TEST_F(ProtectionTest, EnemiesAttackAPostmanWhoTriesOutAShield) {
  constexpr int energyShield = 3;
  Skill* shield = PlayerProgress::Instance()->skillsManager.ItemById(energyShield);
  PlayedLevel::Begin(PlayedLevel::Trial(shield));
  Enter();
  bool areAwake = false;
  LevelEvents::attackedCastleEvent.Add(holder, [&] { areAwake = true; });
  Add<SkillActivator>().ActivateSkill(*shield);
  EXPECT_TRUE(areAwake);
}

TEST_F(ProtectionTest, ShieldStopsArrows) {
  Enter();
  const auto shoot = [&] {
    SceneObject* arrow =
        Assets::Instantiate("Arrow"_template, {.position = Player().Object().Position() + Vec2{12, 3}});
    arrow->SetActive(true);
    arrow->Get<ArrowController>()->Launch({-60, 0});
    Run(1);
  };
  Cast("EnergyShield");
  Run(1);
  shoot();
  EXPECT_EQ(Player().healthPoints, Player().startingHp);
  Run(10);
  shoot();
  EXPECT_LT(Player().healthPoints, Player().startingHp);
}

TEST_F(ProtectionTest, ShieldStopsFallingShots) {
  Enter();
  Cast("EnergyShield");
  Run(1);
  const Vec2 chest = Player().Object().Position() + Vec2{0, 3};
  const auto drop = [&](const TemplateName& shot) -> SceneObject& {
    SceneObject& made = *Assets::Instantiate(shot, {.position = chest + Vec2{0, 12}});
    made.SetActive(true);
    return made;
  };
  drop("DarkBubble"_template).Get<WizardBubbleProjectile>()->SetTarget(chest);
  const Ref<Projectile> own = drop("StoneCannonBall"_template).Get<Projectile>();
  own->Shoot({0, -30}, 1);
  Run(1.5);
  EXPECT_FALSE(own);
  EXPECT_EQ(Player().healthPoints, Player().startingHp);
}

TEST_F(ProtectionTest, ShieldExtinguishesABurningArrow) {
  Enter();
  SceneObject& arrow = *Assets::Instantiate(
      "FireArrow"_template, {.position = Player().Object().Position() + Vec2{12, 3}, .active = true});
  arrow.Get<ArrowController>()->Launch({-60, 0});
  Run(0.9);
  const int struck = Player().healthPoints;
  Run(1.6);
  const int health = Player().healthPoints;
  EXPECT_LT(health, struck);
  Cast("EnergyShield");
  Run(4);
  EXPECT_EQ(Player().healthPoints, health);
}

TEST_F(ProtectionTest, GasDoesNotHurtThePostmanInsideAShield) {
  Enter();
  Assets::Instantiate("PoisonCloud"_template,
                      {.position = Player().Object().Position() + Vec2{2, 2}, .active = true});
  Run(1);
  const int health = Player().healthPoints;
  EXPECT_LT(health, Player().startingHp);
  Cast("EnergyShield");
  Run(4);
  EXPECT_EQ(Player().healthPoints, health);
}

// The postman's own shots pass through the shield.
TEST_F(ProtectionTest, TrajectoryPreviewPassesThroughTheShield) {
  Enter();
  const auto dots = [&] {
    Press({});
    Pull({-12, -6});
    int shown = 0;
    for (const SceneObject* each : World::FindObject("Path")->Children()) shown += each->ActiveSelf();
    Pull({});
    Release({});
    return shown;
  };
  const int without = dots();
  Cast("EnergyShield");
  Run(1);
  EXPECT_EQ(dots(), without);
}

TEST_F(ProtectionTest, GroundUnderThePostmanStaysInPlaceWhenTheShieldOutlivesHim) {
  Enter();
  Cast("EnergyShield");
  Run(1);
  const double stand = holder->Object().Position().y;
  Player().ReceiveDamage(Player().healthPoints, {});
  Run(12);
  EXPECT_NEAR(holder->Object().Position().y, stand, 0.1);
  holder->RespawnPlayer(false);
  Run(3);
  EXPECT_FALSE(Player().isDead);
  EXPECT_NEAR(holder->Object().Position().y, stand, 0.5);
}

TEST_F(ProtectionTest, CratersUnderThePostmanAreRefilled) {
  Enter();
  const Vec2 feet = Player().Object().Position();
  for (const char* skill : {"EnergyShield", "Boost"}) {
    Cast(skill);
    Run(1);
    SceneObject& rocket =
        *Assets::Instantiate("RegularRocket"_template, {.position = feet + Vec2{2, 0.3}, .active = true});
    rocket.Get<ExplosiveProjectile>()->Explode(nullptr);
    EXPECT_FALSE(Terrain::IsGroundAt(feet - Vec2{0, 1})) << skill;
    Run(11);
    EXPECT_TRUE(Terrain::IsGroundAt(feet - Vec2{0, 1})) << skill;
    EXPECT_NEAR(Player().Object().Position().y, feet.y, 0.1) << skill;
  }
}

}  // namespace quill

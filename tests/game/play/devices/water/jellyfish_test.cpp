#include "game/play/devices/water/jellyfish.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/play/shots/projectile.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class JellyfishTest : public PlayerTest {};

TEST_F(JellyfishTest, BouncesBackWhatTouchesIt) {
  Assets::Instantiate("Jellyfish"_template, {.position = Vec2{}});
  auto& ball = Add<Body>();
  ball.Object().SetPosition({-6, 0.4});
  ball.Object().Add<CircleCollider>();
  ball.SetGravityScale(0);
  ball.SetVelocity({20, 0});
  Run(0.5);
  EXPECT_NEAR(ball.Velocity().x, -20, 1);
}

TEST_F(JellyfishTest, ThrowsCannonballsBackAtFullSpeed) {
  Assets::Instantiate("Jellyfish"_template, {.position = Vec2{}});
  SceneObject& ball = *Assets::Instantiate("StoneCannonBall"_template, {.position = Vec2{-7, 0.4}});
  ball.SetActive(true);
  ball.Get<Projectile>()->Shoot({1, 0}, 30);
  Run(0.3);
  EXPECT_NEAR(ball.Get<Body>()->Velocity().x, -30, 1);
}

TEST_F(JellyfishTest, DiesInTheThirdExplosion) {
  const Ref<SceneObject> jelly = Assets::Instantiate("Jellyfish"_template, {.position = Vec2{}});
  for (int explosion = 1; explosion <= 3; ++explosion) {
    ASSERT_TRUE(jelly) << explosion;
    // Cannonballs don't hurt a jellyfish, nor do explosions that only break structures.
    jelly->Get<Jellyfish>()->Damage({.BossDamage = 0, .BalkDamage = 300});
    jelly->Get<Jellyfish>()->Damage({.Type = KillerType::CannonBall});
    jelly->Get<Jellyfish>()->Damage({.BossDamage = 2, .Reach = 3.8});
    Run(0.1);
  }
  EXPECT_FALSE(jelly);
}

}  // namespace quill

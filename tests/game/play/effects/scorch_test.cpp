#include "game/play/effects/scorch_controller.h"

#include "engine/assets/assets.h"
#include "game/play/effects/particle_emitter.h"
#include "tests/game/game_test.h"

namespace quill {

using ScorchTest = GameTest;

TEST_F(ScorchTest, BurntPieceLeavesATrailWhileItFlies) {
  Assets::Instantiate("ParticleEmitter"_template);
  Play(2);  // the level has been running for a while
  SceneObject& piece = SceneObject::Create("Piece");
  auto& body = piece.Add<Body>();
  body.SetGravityScale(0);
  body.SetVelocity({20, 0});
  const auto smokes = [] {
    return std::ranges::any_of(World::FindAll<ScorchController>(), [](const ScorchController* each) {
      return each->Get<ParticleSystem>()->Count() > 0;
    });
  };
  ParticleEmitter::GetFireOrSmokeScorch(&body, &piece);
  Play(0.5);
  EXPECT_TRUE(smokes());
  piece.DestroyNow();
  Play(5);
  EXPECT_FALSE(smokes());
}

}  // namespace quill

// Cosmetic effects must not change the course of the game.
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/view/camera_controller.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/game_test.h"

namespace quill {

using LooksTest = GameTest;

TEST_F(LooksTest, CosmeticEffectsDoNotChangeTheGameplayRandomNumbers) {
  Random::Seed(1);
  const double next = Random::Value();
  Random::Seed(1);

  SceneObject& view = SceneObject::Create("Camera");
  view.Add<Camera>();
  auto& camera = view.Add<CameraController>();
  Assets::Instantiate("SoundManager"_template);
  auto* effects = Assets::Instantiate("ParticleEmitter"_template)->Get<ParticleEmitter>();
  Assets::Instantiate("PostmanHit"_template);
  Play(0.1);
  camera.ShakeCamera();
  SoundManager::PlayOnce("Revive"_sound);
  effects->WoodHit({}, 5, 8);
  effects->SmokeCluster({});
  effects->GetRandomScorch(nullptr, &view);
  Play(1);

  EXPECT_EQ(Random::Value(), next);
}

}  // namespace quill

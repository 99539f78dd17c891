#include "engine/assets/assets.h"
#include "game/play/effects/particle_emitter.h"
#include "tests/game/game_test.h"

namespace quill {

using GroundDustTest = GameTest;

// Whatever a level calls it; and a piece that broke off hangs below its ground.
TEST_F(GroundDustTest, EachGroundThrowsUpItsOwn) {
  const std::pair<const char*, const char*> grounds[] = {
      {"Ground", "GroundParticle1"},
      {"Concrete", "ConcreteParticle"},
      {"IndestructibleGround", "IndestructibleGroundParticle"},
      {"Geyser", "IndestructibleGroundParticle"}};
  for (const auto& [ground, dust] : grounds) {
    SceneObject& hit = *Assets::Instantiate(std::string(ground));
    hit.name = "Causeway";
    ParticleEmitter::GetGroundParticle(SceneObject::Create("GroundPiece", &hit), {}, 90);
    SceneObject* thrown = World::FindObject(dust + std::string("(Clone)"));
    ASSERT_TRUE(thrown) << ground;
    thrown->DestroyNow();
  }
}

}  // namespace quill

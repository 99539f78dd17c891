#include "engine/assets/assets.h"
#include "game/play/effects/particle_emitter.h"
#include "tests/game/game_test.h"

namespace quill {

using GroundDustTest = GameTest;

// The dust depends on the kind of ground, whatever its object's name. Pieces that broke off are children of
// their ground.
TEST_F(GroundDustTest, EachKindOfGroundHasItsOwnDust) {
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

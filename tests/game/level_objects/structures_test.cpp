// The levels' structures, as they stand before anybody shoots.
#include "engine/assets/scenes.h"
#include "engine/physics/body.h"
#include "game/core/coroutines_manager.h"
#include "game/core/sound_manager.h"
#include "game/level_objects/barricade.h"
#include "game/level_objects/explosive_barrel.h"
#include "game/levels/level_info.h"
#include "game/levels/level_progression.h"
#include "tests/game/player/player_test.h"

namespace quill {

class StructuresTest : public PlayerTest, public testing::WithParamInterface<int> {};

TEST_P(StructuresTest, NothingMovesForAMinute) {
  LevelInfo::Level = GetParam();
  Add<SoundManager>().InitializeManager();
  Add<CoroutinesManager>();
  for (SceneObject* manager : World::Roots()) World::KeepAcrossScenes(*manager);
  Scenes::Load("Level");
  Run(0.2);
  LevelProgression* level = LevelProgression::Instance();
  ASSERT_TRUE(level && level->IsInitialized);
  for (int stage = 0; stage < static_cast<int>(level->_stages.size()); ++stage) {
    if (stage > 0) level->PassStage(stage);
    struct Piece {
      Ref<Body> body;
      Vec2 place;
    };
    std::vector<Piece> pieces;
    for (Body* body : level->_stages[stage].stageParent->GetAllInChildren<Body>())
      if (body->Get<Barricade>() || body->Get<ExplosiveBarrel>())
        pieces.push_back({body, body->Object().Position()});
    Run(60);
    for (const Piece& piece : pieces) {
      ASSERT_TRUE(piece.body);
      SCOPED_TRACE(testing::Message() << "at " << piece.place.x << ", " << piece.place.y);
      EXPECT_LT(Distance(piece.body->Object().Position(), piece.place), 0.02);
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Levels, StructuresTest, testing::Range(1, 11));

}  // namespace quill

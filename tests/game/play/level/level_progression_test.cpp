#include "game/play/level/level_progression.h"

#include "engine/frame.h"
#include "engine/physics/body.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/game_test.h"

namespace quill {

class LevelProgressionTest : public GameTest {
 protected:
  void Open(int stages) {
    PlayedLevel::Begin({.number = 2});
    Add<PlayerProgress>().Init();
    Add<SoundManager>().Init();
    level = &Add<LevelProgression>();
    for (int i = 0; i < stages; ++i) {
      SceneObject& parent = SceneObject::Create("Stage", &level->Object());
      enemies.push_back(&parent.Add<Enemy>());
      level->_stages.push_back({.stageParent = parent, .cameraXPosition = i * 84.0});
    }
    Play(0.5);
    ASSERT_TRUE(level->IsInitialized);
  }

  static void Fell(Enemy& enemy) {
    enemy.isDead = true;
    enemy.enemyDied.Raise();
  }

  LevelProgression* level = nullptr;
  std::vector<Enemy*> enemies;
};

TEST_F(LevelProgressionTest, AStageEndsWithItsLastEnemyAndTheLevelWithItsLastStage) {
  Open(2);
  EXPECT_FALSE(enemies[1]->Object().ActiveInHierarchy());
  Fell(*enemies[0]);
  EXPECT_TRUE(level->stageEnded);
  EXPECT_FALSE(level->levelEnded);
  level->PassStage(level->currentStage);
  level->FinishMove(1);
  EXPECT_EQ(level->stageIndex, 1);
  EXPECT_TRUE(enemies[1]->Object().ActiveInHierarchy());
  EXPECT_EQ(level->switchingStage, 0);
  Fell(*enemies[1]);
  EXPECT_TRUE(level->levelEnded);
  level->PassStage(level->currentStage);
  EXPECT_EQ(level->stageIndex, 1);
}

// Rafts and domes attach their objects when the level begins, so these must not have moved by then.
TEST_F(LevelProgressionTest, NothingFallsBeforeTheLevelBeginsAtAnyFrameRate) {
  const SceneObject& raft = Add<Body>().Object();
  level = &Add<LevelProgression>();
  level->levelInitialized.Add(level, [&] { EXPECT_NEAR(raft.Position().y, 0, 0.02); });
  Add<PlayerProgress>().Init();
  Add<SoundManager>().Init();
  for (int i = 0; i < 3; ++i) RunFrame(0.1);
  EXPECT_TRUE(level->IsInitialized);
}

TEST_F(LevelProgressionTest, AnEnemyThatDiesWhileTheViewMovesStillCounts) {
  Open(2);
  Fell(*enemies[0]);
  level->PassStage(1);
  Fell(*enemies[1]);
  EXPECT_FALSE(level->levelEnded);
  level->FinishMove(1);
  EXPECT_TRUE(level->levelEnded);
}

// The death of an enemy may be reported late, after others that died with it.
TEST_F(LevelProgressionTest, AStageEndsOnce) {
  Open(2);
  int ends = 0;
  LevelEvents::stageCleared.Add(level, [&ends] { ++ends; });
  for (int i = 0; i < 2; ++i) Fell(*enemies[0]);
  EXPECT_EQ(ends, 1);
  level->PassStage(1);
  level->FinishMove(1);
  Fell(*enemies[0]);
  EXPECT_FALSE(level->stageEnded);
}

TEST_F(LevelProgressionTest, WinIsSavedWithoutAResultPanel) {
  Open(1);
  for (int i = 0; i < 4; ++i) level->TakeStar();
  level->Win();
  EXPECT_EQ(LevelSeries::islands.Stars(2), 3);
  World::Reset();
  enemies.clear();
  Open(1);
  EXPECT_EQ(level->stars, 3);  // stars stay collected
}

}  // namespace quill

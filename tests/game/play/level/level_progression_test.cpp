#include "game/play/level/level_progression.h"

#include "game/play/level/level_events.h"
#include "game/profile/progress/level_info.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/game_test.h"

namespace quill {

class LevelProgressionTest : public GameTest {
 protected:
  void Open(int stages) {
    LevelInfo::Level = 2;
    Add<PlayerProgress>().Init();
    Add<SoundManager>().InitializeManager();
    level = &Add<LevelProgression>();
    for (int i = 0; i < stages; ++i) {
      SceneObject& parent = SceneObject::Create("Stage", &level->Object());
      enemies.push_back(&parent.Add<Foe>());
      level->_stages.push_back({.stageParent = parent, .cameraXPosition = i * 84.0});
    }
    Play(0.5);
    ASSERT_TRUE(level->IsInitialized);
  }
  ~LevelProgressionTest() override { LevelInfo::Level = 0; }

  static void Fell(Foe& enemy) {
    enemy.isDead = true;
    enemy.enemyDied.Raise();
  }

  LevelProgression* level = nullptr;
  std::vector<Foe*> enemies;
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

TEST_F(LevelProgressionTest, AnEnemyThatDiesWhileTheViewMovesStillCounts) {
  Open(2);
  Fell(*enemies[0]);
  level->PassStage(1);
  Fell(*enemies[1]);
  EXPECT_FALSE(level->levelEnded);
  level->FinishMove(1);
  EXPECT_TRUE(level->levelEnded);
}

TEST_F(LevelProgressionTest, StarsMakeTheSuccess) {
  struct Case {
    int stars;
    float least, most;
  };
  for (const Case& each : {Case{0, 0.05f, 0.32f}, {1, 0.38f, 0.65f}, {2, 0.71f, 0.98f}, {3, 1, 1}}) {
    Forget();
    Open(1);
    for (int i = 0; i < each.stars; ++i) level->TakeStar();
    const float success = level->GetSuccess();
    EXPECT_GE(success, each.least - 1e-5f) << each.stars;
    EXPECT_LE(success, each.most + 1e-5f) << each.stars;
    EXPECT_EQ(Storage::GetBool("Star2"), each.stars == 3);
  }
}

}  // namespace quill

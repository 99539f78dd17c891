// Runs a level, stage by stage, from its first frame to victory. Whatever stands in a level waits for
// levelInitialized, or finds IsInitialized set already.
#pragma once

#include <array>
#include <vector>

#include "engine/object/singleton.h"
#include "engine/time/routine.h"
#include "game/play/level/stage.h"

namespace quill {

class Button;

class LevelProgression final : public Component, public FoundInScene<LevelProgression> {
 public:
  static void Describe(Type<LevelProgression>& type);

  std::vector<Stage> _stages;
  bool IsInitialized = false;
  Event<> levelInitialized;

  // For whatever waits for the level: at once if it stands already; never when there is no level.
  template <class T>
  static void OnceInitialized(T& component, void (T::*action)()) {
    LevelProgression* level = Instance();
    if (!level) return;
    if (level->IsInitialized)
      (component.*action)();
    else
      level->levelInitialized.Add(&component, action);
  }
  Event<> stagePassed;  // play moves on, or the level is won

  int stageIndex = 0;      // being played
  int currentStage = 1;    // that the next-stage button leads to
  int switchingStage = 0;  // moves under way
  bool stageEnded = false;
  bool levelEnded = false;
  bool gameEnded = false;  // the win screen was asked for

  std::array<bool, 3> levelStars{};  // taken in this run
  std::array<bool, 3> levelKeys{};
  bool levelStarsTaken = false;  // all three, in an earlier win
  bool levelKeysTaken = false;

  // --- The road through the level
  void PassStage(int stage);
  void ShowWinScreen();
  float GetSuccess();  // 0.05 to 1
  void TakeStar();
  void TakeKey();
  // Whether the stage is won; if asked, the way on shows after a while.
  bool AreCurrentStageEnemiesDead(bool showButtons);

  // --- Questions about the stage being played
  const Stage* GetCurrentStage() const;  // nothing outside the list
  bool IsBossStage() const;
  std::vector<Ref<EnemyController>> GetAliveEnemies() const;
  std::vector<Ref<Explodable>> GetCurrentStageExplodables() const;
  std::vector<Ref<EnemyController>> GetCurrentStageEnemies() const;
  std::vector<Ref<ExplosiveBarrel>> GetCurrentStageBarrels() const;
  bool CanFollowProjectile() const;

  // --- Enemies that come during play
  void AddEnemy(EnemyController& enemy);
  void RespawnEnemy(EnemyController& oldEnemy, EnemyController& newEnemy);

  void OnStart() override;

 private:
  Routine SetUp();
  void Initialize();
  void LateStart();
  void WireButtons();
  void RemoveRescuedCharacters();
  void PlaceDestroyers();

  void ListenTo(EnemyController& enemy, int stage);
  void RemoveEnemy(int stage);
  void GoToNextLevel(int clearedStages);
  void ShowNextBtn();
  void ShowEndLevelBtn();
  void ShowButton(bool isEndLevel);
  void FreeShopKeeper();
  void ReActivateNextButton();
  void FinishMove(int stage);
  void DestroyLastStage(int stage);
  Routine SetAftDestroyer(int stage);
  void MoveDestroyer(SceneObject* destroyer, int stage, double distance) const;

  Ref<SceneObject> matDestroyerFWD, matDestroyerAFT;  // what falls out of the stage ends here
  bool haveEnemyOutOfCamera = false;
  Ref<Button> nextStageBtn, endLevelBtn;
};

}  // namespace quill

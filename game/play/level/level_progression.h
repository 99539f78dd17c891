// The state of the running level: its stages, their enemies, collected stars, and the result. Changes are
// announced through `LevelEvents`. Objects of a level begin after `levelInitialized`; use `OnceInitialized`
// to wait for it.
#pragma once

#include <optional>
#include <vector>

#include "engine/object/singleton.h"
#include "engine/time/routine.h"
#include "game/play/level/level_events.h"
#include "game/play/level/stage.h"

namespace quill {

class LevelProgression final : public Component, public Singleton<LevelProgression> {
 public:
  static void Describe(Type<LevelProgression>& type);

  std::vector<Stage> _stages;
  int minMissShots = 2, maxMissShots = 3;  // how many shots an alerted enemy misses before it may hit
  bool IsInitialized = false;
  Event<> levelInitialized;

  // Calls `action` once the level is initialized, or at once if it already is. Never calls it outside a
  // level.
  template <class T>
  static void OnceInitialized(T& component, void (T::*action)()) {
    LevelProgression* level = Instance();
    if (!level) return;
    if (level->IsInitialized)
      (component.*action)();
    else
      level->levelInitialized.Add(&component, action);
  }

  int stageIndex = 0;       // index of the stage being played
  int currentStage = 1;     // index of the next stage; updated when a stage is cleared
  int switchingStage = 0;   // number of stage moves in progress
  bool stageEnded = false;  // all enemies of the stage are dead
  bool levelEnded = false;  // the last stage has ended
  bool gameEnded = false;   // won or lost
  std::optional<Defeat> defeat;

  // Stars collected in this run (keys in the tower). Starts with all of them if the player has already
  // collected all in earlier runs.
  int stars = 0;

  // --- Progress through the level
  void PassStage(int stage);   // starts the move to a stage
  void FinishMove(int stage);  // called when the camera has arrived
  void Win();
  void Lose(Defeat why);
  void TakeStar();

  // --- Queries about the stage being played
  const Stage* GetCurrentStage() const;  // null if `stageIndex` is out of range
  bool IsBossStage() const;
  std::vector<Ref<Enemy>> GetAliveEnemies() const;
  bool AreCurrentStageEnemiesDead() const { return GetAliveEnemies().empty(); }
  // All components of a type in the current stage, including inactive ones.
  template <class T>
  std::vector<T*> InCurrentStage() const {
    const Stage* stage = GetCurrentStage();
    return stage && stage->stageParent ? stage->stageParent->GetAllInChildren<T>(true) : std::vector<T*>{};
  }

  // --- Enemies spawned during play
  void AddEnemy(Enemy& enemy);
  void RespawnEnemy(Enemy& oldEnemy, Enemy& newEnemy);

  void OnStart() override;

 private:
  Routine SetUp();
  void Initialize();
  void ListenForDeath(Enemy& enemy, int stage);
  void RemoveEnemy(int stage);  // called at each death; the last one clears the stage
  void DestroyLastStage(int stage);
};

}  // namespace quill

// How far a level has got: its stages, who is left in them, what was collected, and its end. What happens it
// tells by LevelEvents; player, view and display make of it what is theirs. Whatever stands in a level waits
// for levelInitialized, or finds IsInitialized set already.
#pragma once

#include <optional>
#include <vector>

#include "engine/object/one.h"
#include "engine/time/routine.h"
#include "game/play/level/level_events.h"
#include "game/play/level/stage.h"

namespace quill {

class LevelProgression final : public Component, public One<LevelProgression> {
 public:
  static void Describe(Type<LevelProgression>& type);

  std::vector<Stage> _stages;
  int minMissShots = 2, maxMissShots = 3;  // each enemy's first shots after an alert miss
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

  int stageIndex = 0;       // being played
  int currentStage = 1;     // that the way on leads to
  int switchingStage = 0;   // moves under way
  bool stageEnded = false;  // its enemies are dead
  bool levelEnded = false;  // and it was the last
  bool gameEnded = false;   // won or lost
  std::optional<Defeat> defeat;

  int stars = 0;  // taken in this run, or all in an earlier one; in the tower they are keys

  // --- The road through the level
  void PassStage(int stage);   // begins a move to it
  void FinishMove(int stage);  // the view has arrived
  void Win();
  void Lose(Defeat why);
  void TakeStar();

  // --- Questions about the stage being played
  const Stage* GetCurrentStage() const;  // nothing outside the list
  bool IsBossStage() const;
  std::vector<Ref<Enemy>> GetAliveEnemies() const;
  bool AreCurrentStageEnemiesDead() const { return GetAliveEnemies().empty(); }
  // All of a kind that stand there now, from barrels to boxes.
  template <class T>
  std::vector<T*> InCurrentStage() const {
    const Stage* stage = GetCurrentStage();
    return stage && stage->stageParent ? stage->stageParent->GetAllInChildren<T>(true) : std::vector<T*>{};
  }

  // --- Enemies that come during play
  void AddEnemy(Enemy& enemy);
  void RespawnEnemy(Enemy& oldEnemy, Enemy& newEnemy);

  void OnStart() override;

 private:
  Routine SetUp();
  void Initialize();
  void ListenTo(Enemy& enemy, int stage);
  void RemoveEnemy(int stage);
  void DestroyLastStage(int stage);
};

}  // namespace quill

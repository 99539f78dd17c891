#include "game/play/level/level_progression.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/profile/progress/level_result.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(LevelProgression);

namespace {

bool IsAlive(const Ref<Enemy>& enemy) { return enemy && !enemy->isDead; }

}  // namespace

void Stage::Describe(Type<Stage>& type) {
  type.AddFields<&Stage::name, &Stage::stageParent, &Stage::ground, &Stage::groundBehind,
                 &Stage::cameraXPosition, &Stage::cameraSize, &Stage::isBossStage, &Stage::playerEnterRunning,
                 &Stage::playerStand, &Stage::petStand, &Stage::aloneAsMeant, &Stage::wonBy>();
}

Rect Stage::VisibleArea() const {
  constexpr double lowestScreen = 9.0 / 21;  // height per unit of width, on the widest supported screen
  const double halfWidth = 2 * cameraSize, halfHeight = halfWidth * lowestScreen;
  return {FromCamera({-halfWidth, -halfHeight}), FromCamera({halfWidth, halfHeight * (1 - 2 * bar)})};
}

void LevelProgression::Describe(Type<LevelProgression>& type) {
  type.AddFields<&LevelProgression::_stages, &LevelProgression::minMissShots,
                 &LevelProgression::maxMissShots>();
}

// --- Setup

void LevelProgression::OnStart() { Start(SetUp()); }

Routine LevelProgression::SetUp() {
  // Rafts fall until they are initialized. Fewer physics steps per frame keep them from falling too far on a
  // slow phone.
  const ScopedHold fewerSteps = Time::LimitPhysicsSteps();
  co_await Until([] {
    return PlayerProgress::Instance() && PlayerProgress::Instance()->IsInited() && SoundManager::Instance() &&
           SoundManager::Instance()->IsInited();
  });
  Initialize();
  IsInitialized = true;
  levelInitialized.Raise();
}

void LevelProgression::Initialize() {
  const PlayedLevel& played = PlayedLevel::Current();
  if (!played.IsTrial() && LevelSeries::Of(played).HasAllStars(played.number)) stars = starsInLevel;
  for (int i = 0; i < static_cast<int>(_stages.size()); ++i) {
    Stage& stage = _stages[i];
    if (stage.cameraSize == 0) stage.cameraSize = 18;
    if (!stage.stageParent) continue;
    for (Enemy* enemy : stage.stageParent->GetAllInChildren<Enemy>(true)) {
      stage.stageEnemies.push_back(enemy);
      ListenForDeath(*enemy, i);
    }
    if (i == 0) continue;
    stage.stageParent->SetActive(false);
    if (stage.ground) stage.ground->SetActive(false);
  }
}

// --- Stages

void LevelProgression::ListenForDeath(Enemy& enemy, int stage) {
  enemy.enemyDied.Add(this, [this, stage] {
    LevelEvents::enemyKilled.Raise();
    RemoveEnemy(stage);
  });
}

void LevelProgression::RemoveEnemy(int stage) {
  if (stageEnded || stage != stageIndex) return;  // already cleared, or a late death from an earlier stage
  const auto& enemies = _stages[stage].stageEnemies;
  if (std::ranges::any_of(enemies, IsAlive)) return;
  if (switchingStage != 0) return;  // `FinishMove` checks again
  stageEnded = true;
  currentStage = stage + 1;
  levelEnded = currentStage >= static_cast<int>(_stages.size());
  LevelEvents::stageCleared.Raise();
}

void LevelProgression::PassStage(int stage) {
  if (stage < 0 || stage >= static_cast<int>(_stages.size())) return;
  stageIndex = stage;
  stageEnded = false;
  ++switchingStage;
  const Stage& next = _stages[stage];
  if (next.ground) next.ground->SetActive(true);
  if (next.stageParent) next.stageParent->SetActive(true);
  LevelEvents::stagePassed.Raise();
}

void LevelProgression::FinishMove(int stage) {
  DestroyLastStage(stage - 1);
  if (_stages[stage].groundBehind) _stages[stage].groundBehind->SetActive(true);
  --switchingStage;
  // The last enemy may have died while the camera was moving.
  if (switchingStage == 0 && !stageEnded && !_stages[stage].stageEnemies.empty()) RemoveEnemy(stage);
}

void LevelProgression::DestroyLastStage(int stage) {
  if (stage < 0) return;
  for (const Ref<SceneObject>& each : {_stages[stage].ground, _stages[stage].stageParent})
    if (each) each->Destroy();
}

// --- The end

void LevelProgression::Win() {
  if (std::exchange(gameEnded, true)) return;
  LevelEvents::stagePassed.Raise();
  LevelEvents::levelWon.Raise(ApplyWin(PlayedLevel::Current(), stars));
}

void LevelProgression::Lose(Defeat why) {
  if (std::exchange(gameEnded, true)) return;
  defeat = why;
  const float passed =
      _stages.empty() ? 0 : static_cast<float>(stageIndex) / static_cast<float>(_stages.size());
  LevelEvents::levelLost.Raise(why, PayConsolation(PlayedLevel::Current(), passed));
}

void LevelProgression::TakeStar() { stars = std::min(stars + 1, starsInLevel); }

// --- Queries

const Stage* LevelProgression::GetCurrentStage() const {
  return stageIndex >= 0 && stageIndex < static_cast<int>(_stages.size()) ? &_stages[stageIndex] : nullptr;
}

bool LevelProgression::IsBossStage() const {
  const Stage* stage = GetCurrentStage();
  return stage && stage->isBossStage;
}

std::vector<Ref<Enemy>> LevelProgression::GetAliveEnemies() const {
  std::vector<Ref<Enemy>> alive;
  if (const Stage* stage = GetCurrentStage())
    std::ranges::copy_if(stage->stageEnemies, std::back_inserter(alive), IsAlive);
  return alive;
}

// --- Enemies spawned during play

void LevelProgression::AddEnemy(Enemy& enemy) {
  if (!GetCurrentStage()) return;
  _stages[stageIndex].stageEnemies.push_back(enemy);
  ListenForDeath(enemy, stageIndex);
}

void LevelProgression::RespawnEnemy(Enemy& oldEnemy, Enemy& newEnemy) {
  if (!GetCurrentStage()) return;
  auto& enemies = _stages[stageIndex].stageEnemies;
  const auto found = std::ranges::find(enemies, Ref(oldEnemy));
  if (found == enemies.end()) return;
  *found = newEnemy;
  ListenForDeath(newEnemy, stageIndex);
}

}  // namespace quill

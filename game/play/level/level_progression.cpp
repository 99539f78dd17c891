#include "game/play/level/level_progression.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/ui/button.h"
#include "game/base/coroutines_manager.h"
#include "game/play/course/shop_keeper.h"
#include "game/play/devices/traps/explosive_barrel.h"
#include "game/play/display/level_ui.h"
#include "game/play/display/pause_menu_controller.h"
#include "game/play/display/weapons_ui.h"
#include "game/play/player/player_aim.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/player_moves.h"
#include "game/play/results/end_game_panel.h"
#include "game/play/structures/explodable.h"
#include "game/play/view/camera_controller.h"
#include "game/profile/progress/level_info.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/save/storage.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(LevelProgression);

namespace {

constexpr double buttonDelay = 3;
constexpr double shopkeeperDelay = 7;  // his thanks come first
constexpr double destroyerAhead = 90, destroyerBehind = -80;
constexpr int shopkeeperLevel = 3;

bool PlayerIsAlive() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  return player && !player->isDead;
}

// Saved when all three were taken in one winning run.
std::string TakenKey() {
  return (LevelInfo::IsTowerLevel ? "Key" : "Star") + std::to_string(LevelInfo::Level);
}

template <class T>
std::vector<Ref<T>> AllBelow(const SceneObject& parent) {
  std::vector<Ref<T>> found;
  for (T* each : parent.GetAllInChildren<T>(true)) found.push_back(each);
  return found;
}

bool IsAlive(const Ref<EnemyController>& enemy) { return enemy && !enemy->isDead; }

}  // namespace

void Stage::Describe(Type<Stage>& type) {
  type.Field("name", &Stage::name);
  type.Field("stageParent", &Stage::stageParent);
  type.Field("ground", &Stage::ground);
  type.Field("groundBehind", &Stage::groundBehind);
  type.Field("cameraXPosition", &Stage::cameraXPosition);
  type.Field("cameraSize", &Stage::cameraSize);
  type.Field("isBossStage", &Stage::isBossStage);
  type.Field("playerEnterRunning", &Stage::playerEnterRunning);
  type.Field("playerStand", &Stage::playerStand);
  type.Field("petStand", &Stage::petStand);
  type.Field("wonBy", &Stage::wonBy);
}

void LevelProgression::Describe(Type<LevelProgression>& type) {
  type.Field("_stages", &LevelProgression::_stages);
}

// --- Set-up

void LevelProgression::OnStart() { Start(SetUp()); }

Routine LevelProgression::SetUp() {
  co_await Until([] {
    return PlayerProgress::Instance() && PlayerProgress::Instance()->IsInited() && SoundManager::Instance() &&
           SoundManager::Instance()->IsInited();
  });
  Initialize();
  LateStart();
  IsInitialized = true;
  levelInitialized.Raise();
  AnalyticsEventsManager::StageStart(LevelInfo::Level, currentStage);
}

void LevelProgression::Initialize() {
  levelStarsTaken = !LevelInfo::IsTowerLevel && Storage::GetBool(TakenKey());
  levelKeysTaken = LevelInfo::IsTowerLevel && Storage::GetBool(TakenKey());
  LevelInfo::DestroyableCounter = 0;

  PlayerDynamicHolder* holder = PlayerDynamicHolder::Instance();
  if (holder) {
    holder->positions.clear();
    holder->petPositions.clear();
  }
  for (int i = 0; i < static_cast<int>(_stages.size()); ++i) {
    Stage& stage = _stages[i];
    if (stage.cameraSize == 0) stage.cameraSize = 18;
    if (holder) {
      const Vec2 camera{stage.cameraXPosition, 0};
      holder->positions.push_back(camera + stage.playerStand);
      holder->petPositions.push_back(camera + stage.petStand);
    }
    if (!stage.stageParent) continue;
    stage.stageEnemies = AllBelow<EnemyController>(*stage.stageParent);
    stage.explodables = AllBelow<Explodable>(*stage.stageParent);
    stage.barrels = AllBelow<ExplosiveBarrel>(*stage.stageParent);
    for (const Ref<EnemyController>& enemy : stage.stageEnemies) {
      ListenTo(*enemy, i);
      haveEnemyOutOfCamera |= enemy->isOutOfScreen;
    }
    if (i == 0) continue;
    stage.stageParent->SetActive(false);
    if (stage.ground) stage.ground->SetActive(false);
  }
}

void LevelProgression::LateStart() {
  WireButtons();
  RemoveRescuedCharacters();
  PlaceDestroyers();
  if (CameraController* camera = CameraController::Instance(); camera && !_stages.empty()) {
    camera->EnterLevel(_stages[0].cameraSize);
    camera->canFollowProjectile = [self = Ref(this)] { return self && self->CanFollowProjectile(); };
  }
}

void LevelProgression::WireButtons() {
  LevelUI* display = LevelUI::Instance();
  if (!display) return;
  nextStageBtn = display->nextStageBtn;
  endLevelBtn = display->endLevelBtn;
  if (nextStageBtn) nextStageBtn->clicked.Add(this, [this] { PassStage(currentStage); });
  if (endLevelBtn) endLevelBtn->clicked.Add(this, &LevelProgression::ShowWinScreen);
  if (levelStarsTaken || levelKeysTaken) display->UpdateCollectible(3);
}

void LevelProgression::RemoveRescuedCharacters() {
  if (LevelInfo::Level != shopkeeperLevel || PlayerProgress::Instance()->CompletedLevels() < shopkeeperLevel)
    return;
  if (ShopKeeper* rescued = World::Find<ShopKeeper>(true)) rescued->Object().Destroy();
}

void LevelProgression::PlaceDestroyers() {
  if (_stages.empty()) return;
  matDestroyerFWD = Assets::Instantiate("ObjectDestroyer");
  matDestroyerAFT = Assets::Instantiate("ObjectDestroyer");
  MoveDestroyer(matDestroyerFWD.Get(), 0, destroyerAhead);
  MoveDestroyer(matDestroyerAFT.Get(), 0, destroyerBehind);
}

void LevelProgression::MoveDestroyer(SceneObject* destroyer, int stage, double distance) const {
  if (destroyer) destroyer->SetPosition({_stages[stage].cameraXPosition + distance, destroyer->Position().y});
}

// --- Winning a stage

void LevelProgression::ListenTo(EnemyController& enemy, int stage) {
  enemy.enemyDied.Add(this, [this, stage] { RemoveEnemy(stage); });
}

void LevelProgression::RemoveEnemy(int stage) {
  const auto& enemies = _stages[stage].stageEnemies;
  if (std::any_of(enemies.begin(), enemies.end(), IsAlive)) return;
  if (switchingStage != 0) return;  // asked again when the move ends
  if (ShopKeeper* shopkeeper = ShopKeeper::Instance(); shopkeeper && shopkeeper->Object().ActiveInHierarchy())
    Invoke(&LevelProgression::FreeShopKeeper, 2);
  GoToNextLevel(stage + 1);
}

void LevelProgression::FreeShopKeeper() {
  if (ShopKeeper* shopkeeper = ShopKeeper::Instance()) shopkeeper->Free();
}

void LevelProgression::GoToNextLevel(int clearedStages) {
  if (PlayerIsAlive()) PlayerDynamicHolder::Player()->moves->ActivateVictoryAnim(true);
  stageEnded = true;
  currentStage = clearedStages;
  if (CameraController* camera = CameraController::Instance()) camera->stageEnded = true;

  if (clearedStages < static_cast<int>(_stages.size())) {
    if (PlayerIsAlive()) Invoke(&LevelProgression::ShowNextBtn, buttonDelay);
    return;
  }
  levelEnded = true;
  if (!PlayerIsAlive()) return;
  PlayerDynamicHolder::Player()->GOD_MODE = true;
  const bool thanksFirst = LevelInfo::Level == shopkeeperLevel && ShopKeeper::Instance();
  Invoke(&LevelProgression::ShowEndLevelBtn, thanksFirst ? shopkeeperDelay : buttonDelay);
}

void LevelProgression::ShowNextBtn() { ShowButton(false); }
void LevelProgression::ShowEndLevelBtn() { ShowButton(true); }

void LevelProgression::ShowButton(bool isEndLevel) {
  const EndGamePanel* panel = EndGamePanel::Instance();
  if (!stageEnded || (panel && panel->wasShown) || !PlayerIsAlive()) return;
  if (LevelUI* display = LevelUI::Instance()) display->ShowNextButton(isEndLevel);
  AnalyticsEventsManager::StageEnd(LevelInfo::Level, currentStage);
}

bool LevelProgression::AreCurrentStageEnemiesDead(bool showButtons) {
  const auto enemies = GetCurrentStageEnemies();
  if (std::any_of(enemies.begin(), enemies.end(), IsAlive)) return false;
  if (showButtons) {
    const bool isLast = stageIndex + 1 >= static_cast<int>(_stages.size());
    Invoke(isLast ? &LevelProgression::ShowEndLevelBtn : &LevelProgression::ShowNextBtn, buttonDelay);
  }
  return true;
}

// --- Moving on

void LevelProgression::PassStage(int stage) {
  if (stage < 0 || stage >= static_cast<int>(_stages.size())) return;
  PlayerController* player = PlayerDynamicHolder::Player();
  if (player && player->isDead) {  // his next life begins where he fell
    if (EndGamePanel* panel = EndGamePanel::Instance()) panel->CallContinueOptions(1);
    return;
  }
  if (nextStageBtn) {
    nextStageBtn->SetInteractable(false);
    Invoke(&LevelProgression::ReActivateNextButton, 1);
  }
  stageIndex = stage;
  ++switchingStage;
  const Stage& next = _stages[stage];
  MoveDestroyer(matDestroyerFWD.Get(), stage, destroyerAhead);
  if (next.ground) next.ground->SetActive(true);
  if (next.stageParent) next.stageParent->SetActive(true);
  const auto finish = [self = Ref(this), stage] {
    if (self) self->FinishMove(stage);
  };
  if (CameraController* camera = CameraController::Instance()) {
    camera->stageEnded = false;
    camera->MoveCamera(next.cameraXPosition, next.cameraSize, finish);
  } else {
    finish();
  }

  if (player) player->aim->ResetShooting();
  if (WeaponsUI* weapons = WeaponsUI::Instance()) weapons->DisableWeaponBtns();
  if (nextStageBtn) nextStageBtn->Object().SetActive(false);
  SoundManager::PlayOnce(AudioType::Stage_Change);
  if (PlayerDynamicHolder* holder = PlayerDynamicHolder::Instance()) holder->JumpToNextIsland();
  CoroutinesManager::Instance()->Start(SetAftDestroyer(stage));
  stageEnded = false;
  stagePassed.Raise();
  AnalyticsEventsManager::StageStart(LevelInfo::Level, stage + 1);
}

void LevelProgression::ReActivateNextButton() {
  if (nextStageBtn) nextStageBtn->SetInteractable(true);
}

Routine LevelProgression::SetAftDestroyer(int stage) {
  const Ref<LevelProgression> self = this;
  co_await Seconds(1.6);
  if (self) MoveDestroyer(matDestroyerAFT.Get(), stage, destroyerBehind);
}

void LevelProgression::FinishMove(int stage) {
  DestroyLastStage(stage - 1);
  if (_stages[stage].groundBehind) _stages[stage].groundBehind->SetActive(true);
  --switchingStage;
  // The last enemy may have died while the camera was on its way.
  if (switchingStage == 0 && !stageEnded && !_stages[stage].stageEnemies.empty()) RemoveEnemy(stage);
}

void LevelProgression::DestroyLastStage(int stage) {
  if (stage < 0) return;
  for (const Ref<SceneObject>& each : {_stages[stage].ground, _stages[stage].stageParent})
    if (each) each->Destroy();
}

// --- Winning the level

void LevelProgression::ShowWinScreen() {
  const PauseMenuController* pause = PauseMenuController::Instance();
  if (pause && (pause->IsOverPauseBtn() || pause->isPaused)) return;
  gameEnded = true;
  const PlayerController* player = PlayerDynamicHolder::Player();
  if (!player || (player->isDead && !PlayerDynamicHolder::Instance()->respawnInitiated)) return;
  stagePassed.Raise();
  const float success = GetSuccess();
  if (EndGamePanel* panel = EndGamePanel::Instance()) panel->ShowLevelCompletedPanel(true, success);
  if (endLevelBtn) endLevelBtn->Object().SetActive(false);
}

float LevelProgression::GetSuccess() {
  if (levelStarsTaken || levelKeysTaken) return 1;
  const auto& taken = LevelInfo::IsTowerLevel ? levelKeys : levelStars;
  if (taken.back()) Storage::SetBool(TakenKey(), true);
  const double value = Random::Range(0.05, 0.32) + 0.33 * std::count(taken.begin(), taken.end(), true);
  return static_cast<float>(std::min(value, 1.0));
}

namespace {

void TakeNext(std::array<bool, 3>& slots) {
  const auto free = std::find(slots.begin(), slots.end(), false);
  if (free == slots.end()) return;
  *free = true;
  if (LevelUI* display = LevelUI::Instance())
    display->UpdateCollectible(static_cast<int>(free - slots.begin()) + 1);
}

}  // namespace

void LevelProgression::TakeStar() { TakeNext(levelStars); }
void LevelProgression::TakeKey() { TakeNext(levelKeys); }

// --- Questions

const Stage* LevelProgression::GetCurrentStage() const {
  return stageIndex >= 0 && stageIndex < static_cast<int>(_stages.size()) ? &_stages[stageIndex] : nullptr;
}

bool LevelProgression::IsBossStage() const {
  const Stage* stage = GetCurrentStage();
  return stage && stage->isBossStage;
}

std::vector<Ref<EnemyController>> LevelProgression::GetAliveEnemies() const {
  auto enemies = GetCurrentStageEnemies();
  std::erase_if(enemies, [](const Ref<EnemyController>& each) { return !IsAlive(each); });
  return enemies;
}

std::vector<Ref<EnemyController>> LevelProgression::GetCurrentStageEnemies() const {
  const Stage* stage = GetCurrentStage();
  return stage ? stage->stageEnemies : std::vector<Ref<EnemyController>>{};
}

std::vector<Ref<Explodable>> LevelProgression::GetCurrentStageExplodables() const {
  const Stage* stage = GetCurrentStage();
  return stage ? stage->explodables : std::vector<Ref<Explodable>>{};
}

std::vector<Ref<ExplosiveBarrel>> LevelProgression::GetCurrentStageBarrels() const {
  const Stage* stage = GetCurrentStage();
  return stage ? stage->barrels : std::vector<Ref<ExplosiveBarrel>>{};
}

bool LevelProgression::CanFollowProjectile() const {
  // The view stays with the shopkeeper while he is freed for the first time.
  const bool firstRescue = LevelInfo::Level == shopkeeperLevel &&
                           PlayerProgress::Instance()->CompletedLevels() == shopkeeperLevel - 1;
  return !LevelInfo::IsTowerLevel && !(firstRescue && levelEnded);
}

// --- Enemies that come during play

void LevelProgression::AddEnemy(EnemyController& enemy) {
  if (!GetCurrentStage()) return;
  _stages[stageIndex].stageEnemies.push_back(enemy);
  ListenTo(enemy, stageIndex);
}

void LevelProgression::RespawnEnemy(EnemyController& oldEnemy, EnemyController& newEnemy) {
  if (!GetCurrentStage()) return;
  auto& enemies = _stages[stageIndex].stageEnemies;
  const auto place = std::find(enemies.begin(), enemies.end(), Ref(oldEnemy));
  if (place == enemies.end()) return;
  *place = newEnemy;
  ListenTo(newEnemy, stageIndex);
}

}  // namespace quill

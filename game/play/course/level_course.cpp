#include "game/play/course/level_course.h"

#include <algorithm>

#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/input/input.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/play/course/collectible.h"
#include "game/play/devices/traps/fuse.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/pets/pet_controller.h"
#include "game/play/player/player_clothing.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/player_moves.h"
#include "game/play/player/skills/skill_activator.h"
#include "game/play/shots/projectile.h"
#include "game/play/shots/tap_trigger.h"
#include "game/play/structures/wood_barricade.h"
#include "game/play/view/camera_controller.h"
#include "game/profile/progress/level_result.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/scenes/fade_manager.h"
#include "game/ui/scenes/scenes_loader.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(LevelCourse);

namespace {

constexpr double continueDelay = 3;
constexpr double bossFallTime = 1.2;  // seconds until the postman cheers
constexpr double edgeAhead = 90, edgeBehind = -80;
constexpr double rearEdgeDelay = 1.6;
// The offer to revive the postman appears `reviveOfferDelay` + `ignoredTapsTime` seconds after his death.
// Taps are ignored during `ignoredTapsTime`, so that the player doesn't accept the offer by accident.
constexpr double reviveOfferDelay = 2.4, ignoredTapsTime = 0.6;
constexpr double lastHope = 10;  // seconds after the last shot in which something may still fall on an enemy
// After this many seconds without any movement, the game stops waiting for the last shot to hit something. A
// burning barrel explodes after two seconds.
constexpr double calmTime = 2.2;
constexpr double standstill = 1;  // units per second; slower bodies count as resting

bool IsMoving(const Body* each) {
  return each->Kind() == BodyType::Dynamic && each->Velocity().Length() > standstill;
}

}  // namespace

bool LevelCourse::WasWonBefore() {
  return LevelSeries::Of(PlayedLevel::Current()).HighestWon() >= PlayedLevel::Current().number;
}

LevelProgression& LevelCourse::Level() const { return *Get<LevelProgression>(); }

void LevelCourse::OnStart() {
  LevelEvents::stageCleared.Add(this, &LevelCourse::OnStageCleared);
  LevelEvents::stagePassed.Add(this, &LevelCourse::MoveToNextStage);
  LevelEvents::playerDied.Add(this, &LevelCourse::OnPlayerDied);
  LevelEvents::respawnPlayer.Add(this, &LevelCourse::OnPlayerRespawned);
  LevelEvents::bossDied.Add(this, &LevelCourse::MakePlayerInvulnerable);
  LevelEvents::enemyKilled.Add(this, &LevelCourse::ResetHitTimer);
  LevelEvents::hpChanged.Add(this, &LevelCourse::ResetHitTimer);
  FadeManager::OnFadeIn.Add(this, &LevelCourse::Leave);
  LevelProgression::OnceInitialized(*this, &LevelCourse::Begin);
}

void LevelCourse::Begin() {
  const Stage* first = Level().GetCurrentStage();
  if (!first) return;
  SpawnPet();
  frontEdge = Assets::Instantiate("ObjectDestroyer"_template);
  rearEdge = Assets::Instantiate("ObjectDestroyer"_template);
  PlaceEdge(frontEdge, edgeAhead);
  PlaceEdge(rearEdge, edgeBehind);
  if (CameraController* camera = CameraController::Instance())
    camera->EnterLevel(first->cameraXPosition, first->cameraSize);
}

// A pack may arrive during the level, from its gem shop or because it was paid late. The new pet replaces the
// current one, and the postman puts on the new armor.
void LevelCourse::SpawnPet() {
  PlayerProgress& progress = *PlayerProgress::Instance();
  pet = progress.GetPet();
  PetController::Spawn();
  progress.itemsChanged.Add(this, [this, &progress] {
    PlayerClothing::UpdateAllFigures();
    const Pet* own = progress.GetPet();
    if (std::exchange(pet, own) != own) PetController::Replace();
  });
}

void LevelCourse::PlaceRearEdgeOfStage() { PlaceEdge(rearEdge, edgeBehind); }

void LevelCourse::PlaceEdge(const Ref<SceneObject>& edge, double distance) const {
  if (edge) edge->SetPosition({Level().GetCurrentStage()->cameraXPosition + distance, edge->Position().y});
}

// --- Between stages

void LevelCourse::OnStageCleared() {
  if (PlayerController* player = PlayerDynamicHolder::LivingPlayer(); player && Level().IsBossStage()) {
    player->SuspendCombat();
    Invoke(&LevelCourse::Cheer, bossFallTime);
  } else {
    Cheer();
  }
  OpenWayForwardSoon();
}

void LevelCourse::Cheer() {
  if (PlayerController* player = PlayerDynamicHolder::LivingPlayer()) player->moves->ActivateVictoryAnim();
}

void LevelCourse::OpenWayForwardSoon() {
  if (!Level().stageEnded) return;
  wayForwardRoutine.Stop();
  wayForwardRoutine = Start(&LevelCourse::WaitThenOpenWayForward);
}

// A tap skips the wait, except during a rescue or while a star may still be collected.
Routine LevelCourse::WaitThenOpenWayForward() {
  const bool isRescue = Level().levelEnded && rescueTime > 0;
  if (isRescue) co_await Seconds(rescueTime);
  bool isTapped = false;
  for (double left = continueDelay; left > 0; left -= Time::Delta()) {
    isTapped |= !isRescue && Input::PointerDownInScene();
    if (isTapped && !MustWaitForStar()) break;
    co_await NextFrame();
  }
  OpenWayForward();
}

// True if the player must wait because a star may still be collected. Falling debris only matters in the last
// stage. In the others, it can still hit a star during the move to the next stage.
bool LevelCourse::MustWaitForStar() const {
  const auto stars = Level().InCurrentStage<Collectible>();
  const auto isFlungEnemy = [](const Body* each) { return IsMoving(each) && each->GetInParents<Enemy>(); };
  if (std::ranges::all_of(stars, &Collectible::IsEarned)) return false;
  if (!Level().levelEnded) return static_cast<bool>(Projectile::anyInFlight);
  return IsAnythingMoving() || std::ranges::any_of(World::FindAll<Body>(), isFlungEnemy);
}

void LevelCourse::OpenWayForward() {
  if (!Level().stageEnded || Level().gameEnded || !PlayerDynamicHolder::LivingPlayer()) return;
  LevelEvents::wayOpened.Raise(Level().levelEnded);
}

void LevelCourse::ContinueToNextStage() {
  if (!PlayerDynamicHolder::LivingPlayer() && OfferRevive()) return;
  Level().PassStage(Level().currentStage);
}

void LevelCourse::MoveToNextStage() {
  if (Level().gameEnded) return;
  const int stage = Level().stageIndex;
  const auto arrive = [level = Ref(Level()), stage] {
    if (level) level->FinishMove(stage);
  };
  const Stage& next = *Level().GetCurrentStage();
  if (CameraController* camera = CameraController::Instance())
    camera->MoveCamera(next.cameraXPosition, next.cameraSize, arrive);
  else
    arrive();
  if (PlayerDynamicHolder::LivingPlayer()) PlayerDynamicHolder::Instance()->JumpToNextIsland();
  SoundManager::PlayOnce("Stage_Change"_sound);
  PlaceEdge(frontEdge, edgeAhead);
  Invoke(&LevelCourse::PlaceRearEdgeOfStage, rearEdgeDelay);
}

void LevelCourse::Finish() {
  if (PlayerDynamicHolder::LivingPlayer()) Level().Win();
}

bool LevelCourse::IsWinPending() const {
  return (Level().levelEnded || IsLastBossDying()) && !Level().gameEnded &&
         PlayerDynamicHolder::LivingPlayer();
}

void LevelCourse::OnPause(bool paused) {
  if (!paused) return DropPendingWin();
  if (IsWinPending()) SavePendingWin(PlayedLevel::Current(), Level().stars);
}

// Called when the scene changes. The player may leave through the pause menu after the last enemy's death;
// the level counts as won then.
void LevelCourse::Leave() {
  if (!IsWinPending()) return;
  Level().gameEnded = true;
  ApplyWin(PlayedLevel::Current(), Level().stars);
  LevelEvents::wonByLeaving.Raise();
}

// --- Defeat

// A boss is beaten when its health is used up. From then on the postman is invulnerable, so that shots still
// in the air can't turn the victory into a defeat.
void LevelCourse::MakePlayerInvulnerable() {
  if (PlayerController* player = PlayerDynamicHolder::LivingPlayer()) protection = player->GOD_MODE.Acquire();
  Invoke(&LevelCourse::EndInvulnerability, continueDelay);
}

void LevelCourse::EndInvulnerability() {
  IsLastBossDying() ? Invoke(&LevelCourse::EndInvulnerability, continueDelay) : protection.Release();
}

bool LevelCourse::IsLastBossDying() const {
  return protection && !Level().stageEnded && Level().AreCurrentStageEnemiesDead();
}

void LevelCourse::OnPlayerDied() {
  deathRoutine.Stop();
  deathRoutine = Start(OfferReviveOrLose());
}

Routine LevelCourse::OfferReviveOrLose() {
  co_await Seconds(reviveOfferDelay);
  UIManager::DisableUI(ignoredTapsTime);
  co_await Seconds(ignoredTapsTime);
  while (Time::IsStopped()) co_await NextFrame();  // the game may have been paused meanwhile
  const bool isDead = PlayerDynamicHolder::Instance()->CanShowRevivePanel();
  if (isDead && !ScenesLoader::IsLoading() && !OfferRevive()) Level().Lose(Defeat::Death);
}

// Offers a revive, once per level and never against a boss. Without any shots or skills left it would be
// useless, unless the last enemy is dead already.
bool LevelCourse::OfferRevive() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  const bool isWorthIt = !player || !player->loadout->IsOutOfAmmo() || IsHelpLeft() || Level().levelEnded;
  if (!isWorthIt || Level().IsBossStage() || Level().gameEnded || std::exchange(wasReviveOffered, true))
    return false;
  LevelEvents::reviveOffered.Raise();
  UIManager::BlockEarlyTaps();
  return true;
}

// Lets the player continue if the postman died together with the last enemy. This also runs when the phoenix
// revives the postman before the offer: then `OfferReviveOrLose` must not block touches any more.
void LevelCourse::OnPlayerRespawned() {
  deathRoutine.Stop();
  Invoke(&LevelCourse::OpenWayForwardSoon, 1);
}

// Pets only fight enemies that attack the postman or come close. Where none can reach him, a pet might never
// act. Therefore, it no longer counts as help after a minute in which nobody was hurt.
bool LevelCourse::IsHelpLeft() const {
  constexpr double longestWait = 60;  // seconds
  const PetController* helper = PetController::Instance();
  return SkillActivator::CanStrike() ||
         (helper && helper->CanHelpWithoutAmmo() && secondsWithoutHits < longestWait);
}

// When the shots have run out, offers more. If the player declines, and no skill or pet can go on fighting,
// the level is lost: otherwise it might never end.
void LevelCourse::OnFrame() {
  const PlayerController* player = PlayerDynamicHolder::LivingPlayer();
  const bool isEmptyHanded = player && player->loadout->IsOutOfAmmo() && !Level().stageEnded &&
                             Level().switchingStage == 0 && !ScenesLoader::IsLoading() &&
                             !Level().GetAliveEnemies().empty();  // empty while a boss dies
  if (!isEmptyHanded) wereShotsOffered = false;
  // Bouncing shots and burning fuses may take longer than `lastHope`.
  if (!isEmptyHanded || SkillActivator::strikes ||
      std::ranges::any_of(World::FindAll<Projectile>(), &Projectile::MayStillHit) ||
      std::ranges::any_of(World::FindAll<Fuse>(), &Fuse::WillSetOffCharge)) {
    secondsWithoutShots = secondsWithoutMotion = secondsWithoutHits = 0;
    return;
  }
  secondsWithoutShots += Time::Delta();
  secondsWithoutHits += Time::Delta();
  secondsWithoutMotion = IsAnythingMoving() ? 0 : secondsWithoutMotion + Time::Delta();
  const bool isHelpLeft = IsHelpLeft();
  if (Time::IsStopped() ||
      (secondsWithoutShots <= lastHope && (secondsWithoutMotion <= calmTime || isHelpLeft)))
    return;
  if (std::exchange(wereShotsOffered, true)) {
    if (!isHelpLeft) Level().Lose(Defeat::NoShots);
    return;
  }
  LevelEvents::shotsRequested.Raise(player->loadout->ActiveWeapon());
  UIManager::BlockEarlyTaps();
}

// True if something moves or will move soon, such as burning wood. Enemies' shots don't count, because they
// can't win the level.
bool LevelCourse::IsAnythingMoving() {
  if (Projectile::anyInFlight || TapTrigger::IsTapAwaited() ||
      std::ranges::any_of(World::FindAll<EnemyController>(), &EnemyController::isPoisoned) ||
      std::ranges::any_of(World::FindAll<WoodBarricade>(), &WoodBarricade::IsBurning))
    return true;
  return std::ranges::any_of(World::FindAll<Body>(), [](const Body* each) {
    return IsMoving(each) && each->Object().Layer() != Layer::enemyProjectile &&
           !each->GetInParents<Figure>();
  });
}

}  // namespace quill

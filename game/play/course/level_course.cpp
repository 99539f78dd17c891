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
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/player_moves.h"
#include "game/play/player/skills/skill_activator.h"
#include "game/play/shots/projectile.h"
#include "game/play/shots/tap_trigger.h"
#include "game/play/structures/wood_barricade.h"
#include "game/play/view/camera_controller.h"
#include "game/profile/progress/level_result.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/scenes/fade_manager.h"
#include "game/ui/scenes/scenes_loader.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(LevelCourse);

namespace {

constexpr double wayOnDelay = 3;
constexpr double bossFallTime = 1.2;  // nobody cheers before he lies
constexpr double edgeAhead = 90, edgeBehind = -80;
constexpr double rearEdgeDelay = 1.6;
constexpr double mourningTime = 2.4, lastMoment = 0.6;  // in which nobody taps the offer by accident
constexpr double lastHope = 10;   // seconds in which the last shot may still bring something down
constexpr double deadCalm = 2.2;  // ends all hope; a barrel burns for two seconds
constexpr double standstill = 1;  // units a second

bool IsMoving(const Body* each) {
  return each->Kind() == BodyType::Dynamic && each->Velocity().Length() > standstill;
}

}  // namespace

bool LevelCourse::WasWonBefore() { return Ladder::Of(Played::Now()).Won() >= Played::Now().number; }

LevelProgression& LevelCourse::Level() const { return *Get<LevelProgression>(); }

void LevelCourse::OnStart() {
  LevelEvents::stageCleared.Add(this, &LevelCourse::StageCleared);
  LevelEvents::stagePassed.Add(this, &LevelCourse::MoveOn);
  LevelEvents::playerDied.Add(this, &LevelCourse::PlayerDied);
  LevelEvents::respawnPlayer.Add(this, &LevelCourse::PlayerRespawned);
  LevelEvents::bossDied.Add(this, &LevelCourse::SparePlayer);
  LevelEvents::enemyKilled.Add(this, &LevelCourse::FightGoesOn);
  LevelEvents::hpChanged.Add(this, &LevelCourse::FightGoesOn);
  FadeManager::OnFadeIn.Add(this, &LevelCourse::Leave);
  LevelProgression::OnceInitialized(*this, &LevelCourse::Begin);
}

void LevelCourse::Begin() {
  const Stage* first = Level().GetCurrentStage();
  if (!first) return;
  BringPet();
  frontEdge = Assets::Instantiate("ObjectDestroyer"_template);
  rearEdge = Assets::Instantiate("ObjectDestroyer"_template);
  PlaceEdge(frontEdge, edgeAhead);
  PlaceEdge(rearEdge, edgeBehind);
  if (CameraController* camera = CameraController::Instance())
    camera->EnterLevel(first->cameraXPosition, first->cameraSize);
}

// The gem shop of a level sells pets, too.
void LevelCourse::BringPet() {
  PlayerProgress& progress = *PlayerProgress::Instance();
  pet = progress.GetPet();
  PetController::Spawn();
  progress.itemsChanged.Add(this, [this, &progress] {
    const Pet* own = progress.GetPet();
    if (std::exchange(pet, own) != own) PetController::Relieve();
  });
}

void LevelCourse::PlaceRearEdge() { PlaceEdge(rearEdge, edgeBehind); }

void LevelCourse::PlaceEdge(const Ref<SceneObject>& edge, double distance) const {
  if (edge) edge->SetPosition({Level().GetCurrentStage()->cameraXPosition + distance, edge->Position().y});
}

// --- The way on

void LevelCourse::StageCleared() {
  if (PlayerController* player = PlayerDynamicHolder::LivingPlayer(); player && Level().IsBossStage()) {
    player->Rest();
    Invoke(&LevelCourse::Cheer, bossFallTime);
  } else {
    Cheer();
  }
  OfferWayOn();
}

void LevelCourse::Cheer() {
  if (PlayerController* player = PlayerDynamicHolder::LivingPlayer()) player->moves->ActivateVictoryAnim();
}

void LevelCourse::OfferWayOn() {
  if (!Level().stageEnded) return;
  wayOn.Stop();
  wayOn = Start(&LevelCourse::OpenWayOnSoon);
}

// A tap hurries the cheering, but nobody who has just been rescued, nor a shot that may yet take a star.
Routine LevelCourse::OpenWayOnSoon() {
  const bool isRescue = Level().levelEnded && thanksTime > 0;
  if (isRescue) co_await Seconds(thanksTime);
  bool isTapped = false;
  for (double left = wayOnDelay; left > 0; left -= Time::Delta()) {
    isTapped |= !isRescue && Input::PointerDownInScene();
    if (isTapped && !MayStarsFollow()) break;
    co_await NextFrame();
  }
  OpenWayOn();
}

// Rubble may take them while he moves on, too, unless the level ends here; a steep shot would come too late.
bool LevelCourse::MayStarsFollow() const {
  const auto stars = Level().InCurrentStage<Collectible>();
  const auto isFlungEnemy = [](const Body* each) { return IsMoving(each) && each->GetInParents<Enemy>(); };
  if (std::ranges::all_of(stars, &Collectible::IsEarned)) return false;
  if (!Level().levelEnded) return static_cast<bool>(Projectile::anyFlies);
  return IsAnythingMoving() || std::ranges::any_of(World::FindAll<Body>(), isFlungEnemy);
}

void LevelCourse::OpenWayOn() {
  if (!Level().stageEnded || Level().gameEnded || !PlayerDynamicHolder::LivingPlayer()) return;
  LevelEvents::wayOpened.Raise(Level().levelEnded);
}

void LevelCourse::GoOn() {
  if (!PlayerDynamicHolder::LivingPlayer() && OfferLife()) return;
  Level().PassStage(Level().currentStage);
}

void LevelCourse::MoveOn() {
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
  Invoke(&LevelCourse::PlaceRearEdge, rearEdgeDelay);
}

void LevelCourse::Finish() {
  if (PlayerDynamicHolder::LivingPlayer()) Level().Win();
}

bool LevelCourse::IsWon() const {
  const bool isBossFalling = Level().IsBossStage() && spared && Level().AreCurrentStageEnemiesDead();
  return (Level().levelEnded || isBossFalling) && !Level().gameEnded && PlayerDynamicHolder::LivingPlayer();
}

void LevelCourse::OnPause(bool paused) {
  if (!paused) return ForgetVictory();
  if (IsWon()) KeepVictory(Played::Now(), Level().stars);
}

// Whoever comes back from a call finds the pause menu, and may go on to the map from there.
void LevelCourse::Leave() {
  if (!IsWon()) return;
  Level().gameEnded = true;
  Settle(Played::Now(), Level().stars);
}

// --- Defeat

// The last heart decides: what a falling boss has still in the air takes no victory away.
void LevelCourse::SparePlayer() {
  if (PlayerController* player = PlayerDynamicHolder::LivingPlayer()) spared = player->GOD_MODE.Take();
  Invoke(&LevelCourse::EndSparing, wayOnDelay);
}

void LevelCourse::EndSparing() {
  const bool isStillFalling = !Level().stageEnded && Level().GetAliveEnemies().empty();
  isStillFalling ? Invoke(&LevelCourse::EndSparing, wayOnDelay) : spared.Release();
}

void LevelCourse::PlayerDied() {
  mourning.Stop();
  mourning = Start(Mourn());
}

Routine LevelCourse::Mourn() {
  co_await Seconds(mourningTime);
  UIManager::DisableUI(lastMoment);
  co_await Seconds(lastMoment);
  while (Time::IsStopped()) co_await NextFrame();  // he may have paused just now
  const bool isDead = PlayerDynamicHolder::Instance()->CanShowRevivePanel();
  if (isDead && !ScenesLoader::IsLoading() && !OfferLife()) Level().Lose(Defeat::Death);
}

// Another life without a shot or a skill is none, unless the last one has won the level.
bool LevelCourse::OfferLife() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  const bool isWorthIt =
      !player || !player->loadout->HasShotEverything() || IsHelpLeft() || Level().levelEnded;
  if (!isWorthIt || Level().IsBossStage() || Level().gameEnded || std::exchange(wasLifeOffered, true))
    return false;
  LevelEvents::lifeOffered.Raise();
  UIManager::LetItBeSeen();
  return true;
}

// He may have fallen with the last enemy. The phoenix brings him back, too.
void LevelCourse::PlayerRespawned() { Invoke(&LevelCourse::OfferWayOn, 1); }

// A pet strikes back: where nobody gets at the postman, it would sit beside him for ever.
bool LevelCourse::IsHelpLeft() const {
  constexpr double longestTruce = 60;  // seconds
  const PetController* helper = PetController::Instance();
  return SkillActivator::CanStrike() || (helper && helper->HelpsTheEmptyHanded() && truce < longestTruce);
}

// Without a shot he is offered some. Who takes none and has no skill and no pet that could go on for him has
// lost: nobody can win so, and where no enemy reaches him he could not even die.
void LevelCourse::OnFrame() {
  const PlayerController* player = PlayerDynamicHolder::LivingPlayer();
  const bool isEmptyHanded = player && player->loadout->HasShotEverything() && !Level().stageEnded &&
                             Level().switchingStage == 0 && !ScenesLoader::IsLoading() &&
                             !Level().GetAliveEnemies().empty();  // a boss takes his time to die
  if (!isEmptyHanded) wereShotsOffered = false;
  // A shot may hop, and a fuse burn, for longer than all hope lasts.
  if (!isEmptyHanded || SkillActivator::strikes ||
      std::ranges::any_of(World::FindAll<Projectile>(), &Projectile::IsAtWork) ||
      std::ranges::any_of(World::FindAll<Fuse>(), &Fuse::WillSetOffCharge)) {
    emptyHanded = calm = truce = 0;
    return;
  }
  emptyHanded += Time::Delta();
  truce += Time::Delta();
  calm = IsAnythingMoving() ? 0 : calm + Time::Delta();
  const bool isHelpLeft = IsHelpLeft();
  if (Time::IsStopped() || (emptyHanded <= lastHope && (calm <= deadCalm || isHelpLeft))) return;
  if (std::exchange(wereShotsOffered, true)) {
    if (!isHelpLeft) Level().Lose(Defeat::NoShots);
    return;
  }
  LevelEvents::shotsWanted.Raise(player->loadout->ActiveWeapon());
  UIManager::LetItBeSeen();
}

// Or about to fall. The enemies' own shots win no level: he need not wait for them.
bool LevelCourse::IsAnythingMoving() {
  if (Projectile::anyFlies || TapTrigger::IsAwaited() ||
      std::ranges::any_of(World::FindAll<EnemyController>(), &EnemyController::isPoisoned) ||
      std::ranges::any_of(World::FindAll<WoodBarricade>(), &WoodBarricade::IsBurning))
    return true;
  return std::ranges::any_of(World::FindAll<Body>(), [](const Body* each) {
    return IsMoving(each) && each->Object().Layer() != Layer::enemyProjectile &&
           !each->GetInParents<Figure>();
  });
}

}  // namespace quill

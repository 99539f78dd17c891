#include "game/play/player/player_aim.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/time/clock.h"
#include "game/base/cheats.h"
#include "game/base/open_scene.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_body.h"
#include "game/play/player/player_controller.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/player_loadout.h"
#include "game/play/player/shooting_manager.h"
#include "game/play/shots/bombs/grenade_controller.h"
#include "game/play/shots/projectile.h"
#include "game/play/shots/tap_trigger.h"
#include "game/play/view/camera_controller.h"
#include "game/play/weapons/player_weapon.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(PlayerAim);

namespace {

constexpr double longKick = 1;       // seconds; a longer recoil spans a whole volley
constexpr double defaultView = 18;   // half the view's height, where there is no stage
constexpr double lowestAim = 0.999;  // animator's "Aim": 0 is straight up, 0.5 horizontal

}  // namespace

void PlayerAim::OnCreate() {
  player = Get<PlayerController>();
  loadout = Get<PlayerLoadout>();
  anim = GetInChildren<Animator>();
  LevelEvents::shotFired.Add(this, &PlayerAim::ShowFiredPath);
  PlayerWeapon::Shot.Add(this, &PlayerAim::Kick);
}

void PlayerAim::Init() {
  const PlayerProgress* progress = PlayerProgress::Instance();
  const LevelProgression* level = LevelProgression::Instance();
  showTutorial =
      !player->isRespawned && progress && !progress->TutorialPassed() && level && level->stageIndex == 0;
  isTrajectoryDisabled = isPathOff;
}

TrajectoryDisplay* PlayerAim::Display() const {
  const PlayerDynamicHolder* holder = player->Holder();
  return holder ? holder->trajectory.Get() : nullptr;
}

void PlayerAim::SetAimData(float min, float max, float speed, int pointsAmount, bool displayLast) {
  maxPull = max;
  minPull = min;
  pullSpeed = speed;
  if (TrajectoryDisplay* display = Display()) display->SetUp(pointsAmount, displayLast);
}

// --- Every frame

void PlayerAim::OnFrame() {
  if (Input::PointerDownInScene()) loadout->HasAmmo() ? Press() : ShakeWeapon();
  if (hasClicked && Time::IsStopped()) CancelPull();  // a menu has opened during the drag
  if (hasClicked) Aim();
  if (startRecoil) PlayRecoil();
}

// Runs after animators and camera: muzzle and view have their final positions for this frame.
void PlayerAim::OnLateFrame() {
  if (hasClicked && IsReadyToShoot()) ShowPullLine();
  if (shootingStarted) ShowPath();
}

bool PlayerAim::IsReadyToShoot() const { return !IsFiringVolley() && ShootingManager::CanShoot(); }

void PlayerAim::Aim() {
  if (Input::PointerHeld()) {
    if (IsReadyToShoot()) Pull();
  } else if (Input::PointerUp() && IsReadyToShoot()) {
    Release();
  } else {
    CancelPull();  // the touch was taken by something else, or ended before the postman was ready
  }
}

// A touch also counts if the postman isn't ready yet: he then aims as soon as he is. If a shot in the air
// waits for a tap, the touch only triggers that shot.
void PlayerAim::Press() {
  if (Time::IsStopped() || (TapTrigger::IsTapAwaited() && ScenesLoader::IsInLevel())) return;
  pressPixel = pullPixel = Input::PointerPosition();
  fullPullDistance = FullPullDistance();
  hasClicked = true;
  aimWhenTouchBegan = anim->GetFloat("Aim");
}

void PlayerAim::Pull() {
  pressPixel = Input::PointerStart();
  pullPixel = Input::PointerPosition();
  anim->SetBool("canShoot", true);
  const double force = CalculateForce();
  // At the start of the drag, the postman turns gradually. As soon as the drag is long enough to fire, his
  // aim is exact.
  anim->SetFloat("Aim", Lerp(aimWhenTouchBegan, AnimatorAim(), std::min(force / minPull, 1.0)));
  anim->SetFloat("Pull", std::clamp((force - minPull) / (maxPull - minPull), 0.0, 1.0));

  const bool isFarEnough = force > minPull;
  if (isFarEnough == shootingStarted) return;
  shootingStarted = isFarEnough;
  if (isFarEnough)
    SoundManager::PlayOnce("Sling_Pull"_sound);
  else
    HidePath();
  LevelEvents::pulled.Raise(isFarEnough);
}

void PlayerAim::Release() {
  const bool isReady = !loadout->IsSwitchingWeapon() && loadout->HasAmmo();
  const TrajectoryDisplay* display = Display();
  const bool fires = shootingStarted && isReady && !(display && display->StraysFromRequiredPath());
  if (fires) FireProjectile();
  if (!shootingStarted && isReady && ScenesLoader::IsShop()) FireShotInShop();
  ResetShooting();
  if (!fires) LevelEvents::pulled.Raise(false);
}

void PlayerAim::CancelPull() {
  const bool wasPulled = shootingStarted;
  ResetShooting();
  if (wasPulled) LevelEvents::pulled.Raise(false);
}

void PlayerAim::ResetShooting() {
  hasClicked = shootingStarted = false;
  anim->SetFloat("Pull", 0);
  HidePath();
  if (TrajectoryDisplay* display = Display()) display->HidePullLine();
}

void PlayerAim::LowerWeapon() {
  startRecoil = isWindingUp = false;
  shootAnim = 0;
  anim->SetFloat("Shoot", 0);
  anim->SetBool("canShoot", false);
}

// The line follows the finger up to the distance for full strength.
void PlayerAim::ShowPullLine() const {
  const Camera* camera = Camera::Main();
  TrajectoryDisplay* display = Display();
  if (!camera || !display) return;
  const Vec2 drag = pullPixel - pressPixel;
  const double strength = std::min(drag.Length() / fullPullDistance, 1.0);
  const Vec2 end = pressPixel + drag.Normalized() * (strength * fullPullDistance);
  display->ShowPullLine(camera->ToWorld(pressPixel), camera->ToWorld(end), strength, shootingStarted);
}

// --- From the drag to the shot

// Uses the stage's normal camera size: zooming out after a high shot, or the close-up in menus, doesn't
// change the drag distance.
double PlayerAim::FullPullDistance() const {
  const double atRest = CameraController::CurrentStageCameraSize();
  const double size = atRest > 0 ? atRest : defaultView;
  return maxPull / pullSpeed * Screen::Size().y / (2 * size);
}

double PlayerAim::AnimatorAim() const {
  const Vec2 aim = GetDirection();
  return std::clamp((90 - (aim == Vec2() ? 0 : aim.Angle())) / 180, 0.0, lowestAim);
}

// The postman never shoots backwards. If the finger is ahead of the touch's start, he aims vertically.
Vec2 PlayerAim::GetDirection() const {
  const Vec2 pull = pressPixel - pullPixel;
  return {std::max(pull.x, 0.0), pull.y};
}

double PlayerAim::CalculateForce() const {
  const double pull = std::min(GetDirection().Length() / fullPullDistance, 1.0) * maxPull;
  const Weapon* weapon = loadout->ActiveWeapon();
  return weapon ? weapon->forceMultiplyer * pull : 0;
}

double PlayerAim::ShotForce(const Weapon& weapon) const {
  const double pull = weapon.alwaysAtFullForce ? maxPull * weapon.forceMultiplyer : CalculateForce();
  const Pet* pet = PlayerController::ActivePet();
  return (pull + (pet ? pet->extraForce : 0)) * Cheats::forceMultiplyer;
}

ShotPath PlayerAim::GetPath(const PlayerWeapon& weapon) const {
  const Weapon& record = *weapon.Weapon;
  const Template* shot = Assets::Template(record.projectileInPool);
  const auto* grenade = shot ? shot->Prototype().Get<GrenadeController>() : nullptr;
  return {.start = weapon.TrajectoryAnchor()->Position(),
          .velocity = GetDirection().Normalized() * (ShotForce(record) + record.force),
          .gravityScale = record.gravityScale,
          .radius = record.projectileRadius,
          .layer = shot ? shot->Prototype().Layer() : Layer::playerProjectile,
          .isBeam = !shot,
          .fuse = grenade ? grenade->explosiveTime : 0};
}

void PlayerAim::ShowPath() {
  const PlayerWeapon* weapon = loadout->HeldWeapon();
  TrajectoryDisplay* display = Display();
  if (!weapon || !display || !ScenesLoader::IsInLevel()) return;
  const bool isTaught = showTutorial || display->IsTeaching();
  if (isTrajectoryDisabled && !isTaught && !display->ShowsWholePath()) return;
  const Weapon& record = *weapon->Weapon;
  const bool isFullPull =
      record.alwaysAtFullForce || CalculateForce() > 0.98 * maxPull * record.forceMultiplyer;
  display->ShowPath(GetPath(*weapon), isTaught && isFullPull);
}

void PlayerAim::HidePath() {
  if (TrajectoryDisplay* display = Display()) display->HidePath();
}

void PlayerAim::FireProjectile() {
  PlayerWeapon* weapon = loadout->HeldWeapon();
  if (!weapon) return;
  anim->FinishFade();  // a quick shot may come before the weapon has been raised, for example after a victory
  loadout->SpendShot();
  firedPath = GetPath(*weapon);
  FireWeapon(*weapon, GetDirection(), ShotForce(*weapon->Weapon));
}

// Shop only: a tap fires the weapon, so that the player can see and hear it.
void PlayerAim::FireShotInShop() {
  PlayerWeapon* weapon = loadout->HeldWeapon();
  if (!weapon) return;
  const Vec2 ahead = FromAngle(weapon->GetShootingPoint()->Angle());
  FireWeapon(*weapon, ahead, maxPull * weapon->Weapon->forceMultiplyer);
}

// A long recoil spans the whole volley, including the wind-up. A short one starts with each shot.
void PlayerAim::FireWeapon(PlayerWeapon& weapon, Vec2 direction, double force) {
  firedWeapon = weapon;
  isWindingUp = weapon.kickTime > longKick;
  if (isWindingUp) StartRecoil();
  weapon.ShootProjectile(direction, force, ShootingManager::HighestPoint(firedPath));
}

void PlayerAim::ShowFiredPath(Weapon*, Projectile* shot) {
  if (TrajectoryDisplay* display = Display(); display && shot)
    display->ShowLastPath(firedPath, shot->Object());
}

// Late shots of a weapon that was already put away cause no recoil.
void PlayerAim::Kick(SceneObject* shot) {
  player->body->LetPass(shot);
  if (loadout->IsSwitchingWeapon() || firedWeapon != loadout->HeldWeapon()) return;
  isWindingUp = false;
  if (!IsFiringVolley()) StartRecoil();
}

void PlayerAim::StartRecoil() {
  startRecoil = true;
  shootAnim = 0;
}

bool PlayerAim::IsFiringVolley() const {
  const PlayerWeapon* weapon = loadout->HeldWeapon();
  return startRecoil && weapon && firedWeapon == weapon && weapon->kickTime > longKick;
}

// Keeps the postman's pose still until the first shot of a volley has left. Otherwise the shot wouldn't
// follow the dotted path.
void PlayerAim::PlayRecoil() {
  const PlayerWeapon* weapon = loadout->HeldWeapon();
  shootAnim += weapon ? Time::Delta() / weapon->kickTime : 1;
  if (shootAnim > 1) {
    startRecoil = false;
    shootAnim = 0;
  }
  anim->SetFloat("Shoot", isWindingUp ? 0 : shootAnim);
}

void PlayerAim::ShakeWeapon() {
  ResetShooting();
  const PlayerWeapon* weapon = loadout->HeldWeapon();
  const LevelProgression* level = LevelProgression::Instance();
  if (player->isDead || !weapon || (level && level->gameEnded) || loadout->IsSwitchingWeapon() ||
      !ShootingManager::CanShoot())
    return;
  LevelEvents::firedWithoutAmmo.Raise(weapon->Weapon);
  if (PlayerDynamicHolder* holder = player->Holder()) holder->ShowNoAmmoSpeech(*weapon->Weapon);
}

}  // namespace quill

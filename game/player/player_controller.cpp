#include "game/player/player_controller.h"

#include "engine/anim/animator.h"
#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/time/clock.h"
#include "game/core/scenes_loader.h"
#include "game/level_ui/end_game_panel.h"
#include "game/level_ui/level_ui.h"
#include "game/level_ui/weapons_ui.h"
#include "game/levels/level_progression.h"
#include "game/persistence/player_progress.h"
#include "game/persistence/storage.h"
#include "game/player/player_dynamic_holder.h"
#include "game/player/player_weapon.h"
#include "game/player/shooting_manager.h"

// Aiming and shooting. Health, weapons and poses have files of their own beside this one.
namespace quill {

COMPONENT(PlayerController);

namespace {

constexpr double paused = 0.1;       // of game time; below, nobody aims
constexpr double recoilPace = 3;     // recoils a second
constexpr double lowestAim = 0.999;  // 0 is straight up, 0.5 level

bool InLevel() { return ScenesLoader::CurrentScene == ScenesLoader::Level_Scene_Index; }

}  // namespace

void PlayerController::Describe(Type<PlayerController>& type) {
  type.Field("defaultPlayerHP", &PlayerController::defaultPlayerHP);
  type.Field("speedThresholdForDamage", &PlayerController::speedThresholdForDamage);
  type.Field("damageMultiplier", &PlayerController::damageMultiplier);
  type.Field("weaponHolders", &PlayerController::weaponHolders);
  type.Field("bloodSpawnPosition", &PlayerController::bloodSpawnPosition);

  type.ClipMethod("CanShoot", &PlayerController::CanShoot);
  type.ClipMethod("StopPlayer", &PlayerController::StopPlayer);
  type.ClipMethod("SwitchWeapons", &PlayerController::SwitchWeapons);
  type.ClipMethod("EnableShoot", &PlayerController::EnableShoot);
  type.ClipMethod("SpawnBlast", &PlayerController::SpawnBlast);
  type.ClipMethod("ReviveResetWepaonPosition", &PlayerController::ReviveResetWepaonPosition);
  type.ClipMethod("ReviveCompleted", &PlayerController::ReviveCompleted);
  type.Method("JumpLandingSound", &PlayerController::JumpLandingSound);
  type.Method("ActivateDust", &PlayerController::ActivateDust);
  type.Method("StartRunningSound", &PlayerController::StartRunningSound);
  type.Method("StopRunning", &PlayerController::StopRunning);
  type.Method("ExitSound", &PlayerController::ExitSound);
}

PlayerDynamicHolder* PlayerController::Holder() const { return GetInParents<PlayerDynamicHolder>(); }

TrajectoryDisplay* PlayerController::Display() const {
  const PlayerDynamicHolder* holder = Holder();
  return holder ? holder->trajectory.Get() : nullptr;
}

// --- Beginning

void PlayerController::OnCreate() {
  anim = GetInChildren<Animator>();
  for (Collider* each : Object().GetAllInChildren<Collider>(true)) {
    allBodyParts.push_back(each);
    if (each->Object().Get<Body>()) each->Object().Add<PlayerBodyPart>();
  }
  SetupPetParams();
}

void PlayerController::OnStart() {
  const PlayerProgress* progress = PlayerProgress::Instance();
  if (progress && !activeWeapon)
    SetWeapons({progress->EquippedWeapon(1), progress->EquippedWeapon(2), progress->EquippedWeapon(3)});
  LevelProgression* level = InLevel() ? LevelProgression::Instance() : nullptr;
  if (level && !level->IsInitialized)
    level->levelInitialized.Add(this, &PlayerController::Init);
  else
    Init();
}

void PlayerController::Init() {
  const PlayerProgress* progress = PlayerProgress::Instance();
  const LevelProgression* level = LevelProgression::Instance();
  showTutorial = !isRespawned && progress && !progress->TutorialPassed() && level && level->stageIndex == 0;
  isTrajectoryDisabled = Storage::GetBool("IsAimOff");
  anim->SetInteger("entryState", static_cast<int>(entryState));
}

void PlayerController::SetAimData(float min, float max, float speed, int pointsAmount, bool displayLast) {
  maxPull = max;
  minPull = min;
  pullSpeed = speed;
  if (TrajectoryDisplay* display = Display()) display->SetUp(pointsAmount, displayLast);
}

// --- Every frame

void PlayerController::OnFrame() {
  if (Input::PointerDown() && !Input::IsOverInterface(Input::Touches().front().finger))
    HasAmmo() ? Press() : ShakeWeapon();
  if (hasClicked && canShoot && ShootingManager::CanShoot() && Time::Scale() > paused) Aim();
  if (startRecoil) PlayRecoil();
}

// Only now does the muzzle stand where this frame shows it.
void PlayerController::OnLateFrame() {
  if (shootingStarted) ShowPath();
}

void PlayerController::Aim() {
  if (Input::PointerHeld())
    Pull();
  else if (Input::PointerUp())
    Release();
  else
    ResetShooting();  // the finger was taken from us
}

// Also while he is not ready yet: once he is, he aims where the finger has got to.
void PlayerController::Press() {
  if (Time::Scale() <= paused) return;
  pressPixel = Input::PointerPosition();
  hasClicked = true;
  restingAim = anim->GetFloat("Aim");
}

void PlayerController::Pull() {
  const Camera* camera = Camera::Main();
  if (!camera) return;
  pressPoint = camera->ToWorld(pressPixel);
  pullPoint = camera->ToWorld(Input::PointerPosition());
  anim->SetBool("canShoot", true);
  const double force = CalculateForce();
  if (TrajectoryDisplay* display = Display()) display->ShowPullLine(pressPoint, pullPoint, force > minPull);
  // He turns with the pull from its first moment on, and points exactly once it would fire.
  anim->SetFloat("Aim", Lerp(restingAim, AimValue(), std::min(force / minPull, 1.0)));
  anim->SetFloat("Pull", std::clamp((force - minPull) / (maxPull - minPull), 0.0, 1.0));

  const bool isFarEnough = force > minPull;
  if (isFarEnough == shootingStarted) return;
  shootingStarted = isFarEnough;
  if (!isFarEnough) HidePath();
  if (LevelUI* ui = LevelUI::Instance()) isFarEnough ? ui->HideHand() : ui->ShowHand();
}

void PlayerController::Release() {
  const bool fires = shootingStarted && swapState == SwapWeaponState::none && HasAmmo();
  if (fires) FireProjectile();
  ResetShooting();
  if (LevelUI* ui = LevelUI::Instance(); ui && !fires) ui->ShowHand();
}

void PlayerController::ResetShooting() {
  hasClicked = shootingStarted = false;
  anim->SetFloat("Pull", 0);
  HidePath();
  if (TrajectoryDisplay* display = Display()) display->HidePullLine();
}

// --- From the pull to the shot

double PlayerController::AimValue() const {
  const Vec2 aim = GetDirection();
  return std::clamp((90 - (aim == Vec2() ? 0 : aim.Angle())) / 180, 0.0, lowestAim);
}

// He never shoots backwards: a finger ahead of where it came down aims straight up or down.
Vec2 PlayerController::GetDirection() const {
  const Vec2 pull = pressPoint - pullPoint;
  return {std::max(pull.x, 0.0), pull.y};
}

double PlayerController::CalculateForce() const {
  const double pull = std::min(GetDirection().Length() * pullSpeed, maxPull);
  return activeWeapon ? activeWeapon->forceMultiplyer * pull : 0;
}

double PlayerController::ShotForce(const Weapon& weapon) const {
  const double pull =
      ShootingManager::IsProjectileKinematic(&weapon) ? maxPull * weapon.forceMultiplyer : CalculateForce();
  return pull + petForceMultiplier;
}

ShotPath PlayerController::GetPath(const PlayerWeapon& weapon) const {
  const Weapon& record = *weapon.Weapon;
  return {weapon.TrajectoryAnchor()->Position(),
          GetDirection().Normalized() * (ShotForce(record) + record.force), record.gravityScale,
          record.projectileRadius};
}

void PlayerController::ShowPath() {
  const PlayerWeapon* weapon = HeldWeapon();
  TrajectoryDisplay* display = Display();
  if (!weapon || !display || !InLevel() || (isTrajectoryDisabled && !showTutorial)) return;
  const bool isFullPull = CalculateForce() > 0.98 * maxPull;
  display->ShowPath(GetPath(*weapon), showTutorial && isFullPull);
}

void PlayerController::HidePath() {
  if (TrajectoryDisplay* display = Display()) display->HidePath();
}

void PlayerController::FireProjectile() {
  PlayerWeapon* weapon = HeldWeapon();
  if (!weapon) return;
  --Ammo[ActiveSlot()];
  startRecoil = true;
  shootAnim = 0;
  const ShotPath path = GetPath(*weapon);
  SceneObject* shot = weapon->ShootProjectile(GetDirection(), ShotForce(*weapon->Weapon),
                                              ShootingManager::HighestPoint(path), shotFired);
  if (TrajectoryDisplay* display = Display(); display && shot) display->KeepLastPath(path, *shot);
}

void PlayerController::PlayRecoil() {
  shootAnim += Time::Delta() * recoilPace;
  if (shootAnim > 1) {
    startRecoil = false;
    shootAnim = 0;
  }
  anim->SetFloat("Shoot", shootAnim);
}

void PlayerController::ShakeWeapon() {
  ResetShooting();
  const PlayerWeapon* weapon = HeldWeapon();
  const EndGamePanel* panel = EndGamePanel::Instance();
  if (isDead || !weapon || (panel && panel->wasShown) || swapState != SwapWeaponState::none ||
      !ShootingManager::CanShoot())
    return;
  if (WeaponsUI* bar = WeaponsUI::Instance()) bar->ShakeWeapon(*weapon->Weapon);
  if (PlayerDynamicHolder* holder = Holder()) holder->ShowNoAmmoSpeech(*weapon->Weapon);
}

}  // namespace quill

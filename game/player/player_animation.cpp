// How the postman comes, wins and leaves. The clips call back by name.
#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/audio/audio_source.h"
#include "engine/data/random.h"
#include "engine/physics/collider.h"
#include "game/core/addressable_utils.h"
#include "game/core/sound_manager.h"
#include "game/level_ui/weapons_ui.h"
#include "game/levels/level_progression.h"
#include "game/player/player_controller.h"
#include "game/player/player_dynamic_holder.h"
#include "game/player/shooting_manager.h"

namespace quill {

// Whoever holds his weapon at the hip has a pose of his own for everything.
int PlayerController::PoseWith(const Weapon* weapon, State pose) {
  const int manner = ShootingManager::IsMinigunTypeWeapon(weapon) ? static_cast<int>(State::minigunIdle) : 0;
  return static_cast<int>(pose) + manner;
}

void PlayerController::ShowState(State pose) { anim->SetInteger("state", PoseWith(activeWeapon, pose)); }

// --- Coming

void PlayerController::JumpIn() {
  canShoot = false;
  startRecoil = false;
  shootAnim = 0;
  anim->SetFloat("Shoot", 0);
  anim->SetBool("canShoot", false);
  const LevelProgression* level = LevelProgression::Instance();
  const Stage* stage = level ? level->GetCurrentStage() : nullptr;
  anim->Play(stage && stage->playerEnterRunning ? "Base Layer.Enter.Run In" : "Base Layer.Enter.Jump In");
  if (WeaponsUI* bar = WeaponsUI::Instance()) {
    bar->DisableWeaponBtns();
    bar->isPlayerMoving = true;
  }
}

void PlayerController::StopPlayer() {
  anim->Play("Recoil Layer.NULL");
  if (WeaponsUI* bar = WeaponsUI::Instance()) {
    bar->isPlayerMoving = false;
    bar->EnableWeaponBtns();
  }
}

void PlayerController::CanShoot() {
  GetReady();
  const LevelProgression* level = LevelProgression::Instance();
  if (!level || level->stageEnded) return;
  GOD_MODE = false;
  if (PlayerDynamicHolder* holder = Holder()) holder->hasDied = false;
}

void PlayerController::GetReady() {
  canShoot = true;
  anim->SetBool("canShoot", LevelProgression::Instance());  // in a menu he waits at ease
  anim->SetBool("IsAfterVictory", false);
  if (WeaponsUI* bar = WeaponsUI::Instance()) bar->EnableWeaponBtns();
  inPosition.Raise();
}

// --- Winning

void PlayerController::ActivateVictoryAnim(bool canShootAfter) {
  GOD_MODE = true;
  canShootAfterVictory = canShootAfter;
  canShoot = false;
  showTutorial = false;
  if (PlayerDynamicHolder* holder = Holder()) holder->FreezeRotation();
  ResetShooting();
  anim->SetBool("canShoot", false);
  anim->SetBool("IsAfterVictory", true);
  constexpr State poses[] = {State::victory1, State::victory2, State::victory3};
  const State pose = poses[Random::Range(0, 3)];
  ShowState(pose);
  IgnoreCollision();
  Invoke(&PlayerController::VictorySound, 0.4);
  Invoke(&PlayerController::FinishVictory, VictoryTime(pose));
  if (WeaponsUI* bar = WeaponsUI::Instance()) {
    bar->DisableWeaponBtns();
    bar->playerVictory = true;
  }
}

void PlayerController::VictorySound() { SoundManager::PlayOnce(AudioType::Player_Victory); }

void PlayerController::FinishVictory() {
  if (isDead) return;
  canShoot = canShootAfterVictory;
  ShowState(State::idle);
  if (WeaponsUI* bar = WeaponsUI::Instance()) {
    bar->playerVictory = false;
    bar->EnableWeaponBtns();
  }
  StopIgnoreCollision();
}

void PlayerController::IgnoreCollision() {
  for (const Ref<Collider>& each : allBodyParts)
    if (each) each->SetTrigger(true);
}

void PlayerController::StopIgnoreCollision() {
  for (const Ref<Collider>& each : allBodyParts)
    if (each) each->SetTrigger(false);
  const LevelProgression* level = LevelProgression::Instance();
  if (level && level->stageIndex > 0 && level->switchingStage == 0) attackedCastleEvent.Raise();
}

// --- Leaving a menu

void PlayerController::ExitAnimation() { ShowState(Random::Range(0, 2) == 0 ? State::exit1 : State::exit2); }

void PlayerController::JumpFromMainMenu() {
  IgnoreCollision();
  anim->Play("Base Layer.Jump_To_Shop");
  Invoke(&PlayerController::JumpSound, 0.3);
}

void PlayerController::JumpSound() { SoundManager::PlayOnce(AudioType::Jumping_Off); }
void PlayerController::ExitSound() { SoundManager::PlayOnce(AudioType::Pop_up); }

// --- Steps

void PlayerController::JumpLandingSound() { SoundManager::PlayOnce(AudioType::PlayerLanding); }

void PlayerController::StartRunningSound() {
  if (SoundManager* sounds = SoundManager::Instance())
    runningAudio = sounds->PlayEventRepeatable(AudioType::Player_Running);
  if (runningAudio) runningAudio->Object().Add<AudioSourcePauser>();
}

void PlayerController::StopRunning() {
  if (runningAudio) runningAudio->Object().Destroy();
  SoundManager::PlayOnce(AudioType::Player_Stop_Running);
}

void PlayerController::ActivateDust() {
  const Figure* figure = Get<Figure>();
  AddressableUtils::Create(Pool::DustFX, {.position = figure->Part("root")->Position()});
}

}  // namespace quill

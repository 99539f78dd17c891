#include "game/play/player/player_moves.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/audio/audio_source.h"
#include "engine/data/random.h"
#include "game/play/hits/destruction_radius.h"
#include "game/play/hits/killer_radius.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_aim.h"
#include "game/play/player/player_body.h"
#include "game/play/player/player_controller.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/view/camera_controller.h"
#include "game/ui/sound/hum.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(PlayerMoves);

namespace {

constexpr double landingRadius = 1, landingKillRadius = 3.8;

}  // namespace

void PlayerMoves::Describe(Type<PlayerMoves>& type) {
  type.AddClipMethods<&PlayerMoves::StopPlayer, &PlayerMoves::SpawnBlast>();
  type.AddMethods<&PlayerMoves::JumpLandingSound, &PlayerMoves::ActivateDust, &PlayerMoves::StartRunningSound,
                  &PlayerMoves::StopRunning, &PlayerMoves::ExitSound>();
}

void PlayerMoves::OnCreate() {
  player = Get<PlayerController>();
  anim = GetInChildren<Animator>();
}

// --- Arriving

void PlayerMoves::JumpIn() {
  if (IsInvokePending(&PlayerMoves::FinishVictory)) {  // cuts the celebration short
    CancelInvoke(&PlayerMoves::FinishVictory);
    FinishVictory();
  }
  player->aim->LowerWeapon();
  const LevelProgression* level = LevelProgression::Instance();
  const Stage* stage = level ? level->GetCurrentStage() : nullptr;
  anim->Play(stage && stage->playerEnterRunning ? "Base Layer.Enter.Run In" : "Base Layer.Enter.Jump In");
}

void PlayerMoves::StopPlayer() { anim->Play("Recoil Layer.NULL"); }

// --- Celebrating

void PlayerMoves::ActivateVictoryAnim() {
  player->SuspendCombat();
  player->aim->showTutorial = false;
  if (PlayerDynamicHolder* holder = player->Holder()) holder->FreezeRotation();
  anim->SetBool("canShoot", false);
  anim->SetBool("IsAfterVictory", true);
  using State = PlayerController::State;
  constexpr State poses[] = {State::victory1, State::victory2, State::victory3};
  const State pose = poses[Random::Range(0, 3)];
  player->ShowPose(pose);
  player->body->SetSolid(false);
  Invoke(&PlayerMoves::VictorySound, 0.4);
  Invoke(&PlayerMoves::FinishVictory, PlayerController::VictoryTime(pose));
}

void PlayerMoves::VictorySound() { SoundManager::PlayOnce("Player_Victory"_sound); }

void PlayerMoves::FinishVictory() {
  if (player->isDead) return;
  player->ShowPose(PlayerController::State::idle);
  player->body->SetSolid(true);
  const LevelProgression* level = LevelProgression::Instance();
  if (level && level->switchingStage > 0) return;  // the postman is already moving to the next stage
  player->AllowShooting();
  if (level && level->stageIndex > 0) LevelEvents::attackedCastleEvent.Raise();
}

// --- Leaving a menu

void PlayerMoves::ExitAnimation() {
  using State = PlayerController::State;
  player->ShowPose(Random::Range(0, 2) == 0 ? State::exit1 : State::exit2);
}

void PlayerMoves::JumpFromMainMenu() {
  player->SuspendCombat();
  player->body->SetSolid(false);
  anim->Play("Base Layer.Jump_To_Shop");
  Invoke(&PlayerMoves::JumpSound, 0.3);
}

void PlayerMoves::JumpSound() { SoundManager::PlayOnce("Jumping_Off"_sound); }
void PlayerMoves::ExitSound() { SoundManager::PlayOnce("Pop_up"_sound); }

// --- Steps and landings

// The postman's landing breaks structures and hurts enemies, but not himself.
void PlayerMoves::SpawnBlast() {
  const Vec2 place = Object().Position();
  if (SceneObject* breaking = Assets::Instantiate("Revive_ImpactForce"_template, {.position = place})) {
    breaking->Get<DestructionRadius>()->Setup(
        {DestructionType::Damage_100_Percent, landingRadius, ScorchType::Smoke});
    breaking->SetActive(true);
  }
  if (SceneObject* killing = Assets::Instantiate("KillerRadius"_template, {.position = place})) {
    killing->Get<KillerRadius>()->Setup(landingKillRadius, {});
    killing->SetActive(true);
  }
  CameraController::ShakeCamera();
}

void PlayerMoves::JumpLandingSound() { SoundManager::PlayOnce("PlayerLanding"_sound); }

void PlayerMoves::StartRunningSound() {
  steps = Object().Add<Hum>();
  steps->sound = "Player_Running"_sound;
}

void PlayerMoves::StopRunning() {
  if (steps) steps->Destroy();
  SoundManager::PlayOnce("Player_Stop_Running"_sound);
}

void PlayerMoves::ActivateDust() {
  const Figure* figure = Get<Figure>();
  Assets::Instantiate("DustFX"_template, {.position = figure->Part("root")->Position()});
}

}  // namespace quill

#include "game/play/player/pets/pet_controller.h"

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/terrain/terrain.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(PetController);

namespace {

constexpr double goodbyeTime = 1.4;
constexpr double exitDelay = 1;  // seconds that a pet stays after its action, if it acts only once

}  // namespace

void PetController::Describe(Type<PetController>& type) {
  type.InheritFrom<PetTricks>();
  type.AddFields<&PetController::isGroundPet>();
  type.AddMethods<&PetController::ActivateSkill>();
}

void PetController::Spawn() {
  if (PlayedLevel::Current().IsTower()) return;
  const Pet* pet = PlayerProgress::Instance()->GetPet();
  Assets::Instantiate(pet ? pet->petType : "PostmansDuck"_template);
}

void PetController::Replace() {
  if (Instance()) Instance()->Object().DestroyNow();
  Spawn();
  const LevelProgression* level = LevelProgression::Instance();
  if (Instance() && level->switchingStage == 0) Instance()->ShowPet();
}

void PetController::GiveShots(Weapon& weapon, int amount) {
  // Also works after the postman's death: the shots are kept for his next life.
  PlayerController* player = PlayerDynamicHolder::Player();
  if (!player || !player->loadout->Has(weapon)) return;
  player->loadout->AddAmmo(&weapon, amount);
  LevelEvents::ammoGiven.Raise(&weapon);
  PlayerDynamicHolder::Instance()->AnimateBasicAmmoChange(amount);
}

// --- Appearing and leaving

void PetController::OnCreate() {
  anim = GetInChildren<Animator>();
  scale = Object().LocalScale();
  Object().SetLocalScale({});
}

void PetController::OnStart() {
  LevelEvents::inPosition.Add(this, &PetController::ShowPet);
  LevelEvents::stagePassed.Add(this, &PetController::HidePet);
  LevelEvents::stageCleared.Add(this, &PetController::Rejoice);
  StartIdleTricks();
}

void PetController::ShowPet() {
  const LevelProgression* level = LevelProgression::Instance();
  const Stage* stage = level ? level->GetCurrentStage() : nullptr;
  if (!stage || isLeavingForGood || std::exchange(isShown, true)) return;
  // Stops the reaper, who may still be returning to the postman's previous position.
  Tween::KillAll(Object());
  Object().SetPosition(stage->FromCamera(stage->playerStand + stage->petStand));
  standHeight = Object().Position().y;
  Appear(Object(), scale);
}

void PetController::Rejoice() {
  if (isShown) anim->Play("Happy");
}

void PetController::HidePet() {
  if (!std::exchange(isShown, false)) return;
  anim->Play("Disappear");
  Tween::Scale(Object(), {}, petGrowTime).After(goodbyeTime);
  Invoke(&PetController::ShowSmoke, goodbyeTime);
}

void PetController::ShowSmoke() {
  Assets::Instantiate("PetDisappearFX"_template, {.position = Object().Position() + middle});
}

void PetController::DestroyPet() {
  if (std::exchange(isLeavingForGood, true)) return;
  Invoke(&PetController::HidePet, exitDelay);
  Invoke(&PetController::Vanish, exitDelay + goodbyeTime + petGrowTime);
}

// Searches the ground from the height at which the pet appeared, not from its feet: a revival or a shield may
// have filled the crater above a pet that has sunk into it.
void PetController::FollowGround() {
  constexpr double deepest = 30, step = 0.05, pace = 18;
  const Vec2 feet = Object().Position();
  double depth = 0;
  while (depth < deepest && !Terrain::IsGroundAt({feet.x, standHeight - depth})) depth += step;
  if (depth < deepest)
    Object().SetPosition({feet.x, std::max(standHeight - depth, feet.y - pace * Time::Delta())});
}

// --- Tricks and help

void PetController::OnFrame() {
  if (isShown && isGroundPet) FollowGround();
  PetTricks::OnFrame();
}

void PetController::DoTrick() { anim->SetTrigger("Trick"); }

void PetController::StartSkill() { anim->SetTrigger("ActivateSkill"); }

void PetController::PlaySound(const SoundName& sound) const { SoundManager::PlayOnce(sound); }

// Builds the sound's name from the pet's name and the number, such as Bee2.
void PetController::PlayTrickSound(int number) {
  const std::string& kind = Object().name;
  if (isShown) PlayIdleSound(kind.substr(0, kind.find('(')) + std::to_string(number));
}

}  // namespace quill

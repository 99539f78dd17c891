#include "game/play/player/pets/nurses.h"

#include "engine/object/fields.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

COMPONENT(Bee);
COMPONENT(Bat);
COMPONENT(Phoenix);

// --- The bee

void Bee::OnStart() {
  PetController::OnStart();
  LevelEvents::hpChanged.Add(this, &Bee::CheckHealth);
}

void Bee::CheckHealth() {
  const PlayerController* player = PlayerDynamicHolder::LivingPlayer();
  if (!player || !player->HasLessThanHalfHp() || std::exchange(isActivated, true)) return;
  StartSkill();
  PlaySound("BeeSkill"_sound);
}

void Bee::ActivateSkill() {
  if (PlayerController* player = PlayerDynamicHolder::LivingPlayer()) {
    player->Heal();
    DestroyPet();
  } else {
    isActivated = false;  // the postman died in the meantime; the bee stays for his next life
  }
}

// --- The bat

void Bat::Describe(Type<Bat>& type) {
  type.InheritFrom<PetController>();
  type.AddFields<&Bat::healthBonus, &Bat::enemiesAmount>();
}

void Bat::OnStart() {
  PetController::OnStart();
  LevelEvents::enemyKilled.Add(this, &Bat::AddEnemy);
}

void Bat::AddEnemy() {
  if (++enemiesCounter != enemiesAmount) return;
  enemiesCounter = 0;
  ++due;
  StartSkill();
}

void Bat::ActivateSkill() {
  const int health = std::exchange(due, 0) * healthBonus;
  if (PlayerController* player = PlayerDynamicHolder::LivingPlayer()) player->HealAmount(health);
  PlaySound("BatSkill"_sound);
}

// --- The phoenix

void Phoenix::OnStart() {
  PetController::OnStart();
  LevelEvents::playerDied.Add(this, &Phoenix::OnPlayerDied);
}

void Phoenix::OnPlayerDied() {
  constexpr int price = 3;
  PlayerProgress& progress = *PlayerProgress::Instance();
  const LevelProgression* level = LevelProgression::Instance();
  if (progress.CurrentMana() < price || !level || level->IsBossStage()) return;
  progress.SetCurrentMana(progress.CurrentMana() - price);
  StartSkill();
  PlaySound("PhoenixSkill"_sound);
}

void Phoenix::ActivateSkill() {
  PlayerDynamicHolder::Instance()->RespawnPlayer(true);
  Object().Destroy();
}

}  // namespace quill

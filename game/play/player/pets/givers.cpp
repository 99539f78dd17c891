#include "game/play/player/pets/givers.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/play/level/level_events.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

COMPONENT(IceDragon);
COMPONENT(ToothFairy);
COMPONENT(Pigeon);

// --- The ice dragon

void IceDragon::OnStart() {
  PetController::OnStart();
  LevelEvents::enemyKilled.Add(this, &IceDragon::IncreaseCountOfEnemies);
}

void IceDragon::IncreaseCountOfEnemies() {
  constexpr int forOneMana = 5;
  if (++enemiesKilled % forOneMana == 0) StartSkill();
}

void IceDragon::ActivateSkill() {
  PlayerProgress& progress = *PlayerProgress::Instance();
  progress.SetCurrentMana(progress.CurrentMana() + 1);
  PlaySound(PetAudio::IceDragonSkill);
}

// --- The tooth fairy

void ToothFairy::Describe(Type<ToothFairy>& type) {
  type.Inherit<PetController>();
  type.Field("goldPerEnemy", &ToothFairy::goldPerEnemy);
}

void ToothFairy::OnStart() {
  PetController::OnStart();
  LevelEvents::enemyKilled.Add(this, &ToothFairy::AddEnemy);
}

void ToothFairy::AddEnemy() {
  ++killedEnemyCounter;
  StartSkill();
}

// Pays for all who fell while she was busy.
void ToothFairy::ActivateSkill() {
  int gold = 0;
  for (; killedEnemyCounter > 0; --killedEnemyCounter)
    gold += Random::Range(static_cast<int>(goldPerEnemy.x), static_cast<int>(goldPerEnemy.y) + 1);
  if (gold == 0) return;
  PlayerProgress::Instance()->Give({.gold = gold});
  PlayerDynamicHolder::Instance()->AnimateGoldChange(gold);
}

// --- The pigeon

void Pigeon::Describe(Type<Pigeon>& type) {
  type.Inherit<PetController>();
  type.Field("basicAmmoGift", &Pigeon::basicAmmoGift);
}

void Pigeon::OnStart() {
  PetController::OnStart();
  LevelEvents::shotFired.Add(this, &Pigeon::CheckShot);
}

void Pigeon::CheckShot(Weapon* weapon, Projectile*) {
  const PlayerController* player = LivingPlayer();
  if (empty || !player || !weapon || weapon->weaponType != WeaponType::BasicBazooka ||
      !player->loadout->IsWeaponAmmoZero(weapon))
    return;
  empty = weapon;
  StartSkill();
  PlaySound(PetAudio::PigeonSkill);
}

void Pigeon::ActivateSkill() {
  if (PlayerController* player = LivingPlayer()) {
    player->loadout->AddAmmo(empty, basicAmmoGift);
    PlayerDynamicHolder::Instance()->AnimateBasicAmmoChange(basicAmmoGift);
  }
  LevelEvents::ammoBought.Raise(empty);
  DestroyPet();
}

}  // namespace quill

#include "game/play/player/pets/givers.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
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
  if (++enemiesKilled % forOneMana != 0) return;
  ++due;
  StartSkill();
}

void IceDragon::ActivateSkill() {
  PlayerProgress& progress = *PlayerProgress::Instance();
  progress.SetCurrentMana(progress.CurrentMana() + std::exchange(due, 0));
  PlaySound("IceDragonSkill"_sound);
}

// --- The tooth fairy

void ToothFairy::Describe(Type<ToothFairy>& type) {
  type.InheritFrom<PetController>();
  type.AddFields<&ToothFairy::goldPerEnemy>();
}

void ToothFairy::OnStart() {
  PetController::OnStart();
  LevelEvents::enemyKilled.Add(this, &ToothFairy::AddEnemy);
}

void ToothFairy::AddEnemy() {
  ++killedEnemyCounter;
  StartSkill();
}

// Pays for all enemies killed since the last payment.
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
  type.InheritFrom<PetController>();
  type.AddFields<&Pigeon::basicAmmoGift>();
  type.AddChildReferences<&Pigeon::egg>();
}

void Pigeon::OnStart() {
  PetController::OnStart();
  LevelEvents::shotFired.Add(this, &Pigeon::CheckShot);
}

void Pigeon::CheckShot(Weapon* weapon, Projectile*) {
  constexpr double hover = 2;
  const PlayerController* player = PlayerDynamicHolder::LivingPlayer();
  if (empty || !player || !weapon || weapon->weaponType != "BasicBazooka"_template ||
      !player->loadout->IsWeaponAmmoZero(weapon))
    return;
  empty = weapon;
  StartSkill();
  isGroundPet = false;
  Tween::MoveY(Object(), Object().Position().y + hover, 1).With(Ease::InBack);
  PlaySound("PigeonSkill"_sound);
}

void Pigeon::ActivateSkill() {
  Invoke(&Pigeon::ShowEgg, 0.3);
  Invoke(&Pigeon::FinishSkill, 1);
}

void Pigeon::ShowEgg() {
  egg->SetParent(nullptr);
  egg->SetLocalScale({});
  egg->SetActive(true);
  Tween::Scale(*egg, {1, 1}, 0.3).With(Ease::OutBack);
}

void Pigeon::FinishSkill() {
  GiveShots(*empty, basicAmmoGift);
  Tween::Fade(*egg->Get<SpriteRenderer>(), 0, 0.3).Then([shell = egg] { shell->Destroy(); });
  DestroyPet();
}

}  // namespace quill

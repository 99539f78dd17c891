#include "game/play/display/weapons_ui.h"

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/ui/frame.h"
#include "game/play/display/weapon_slot.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_aim.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/shooting_manager.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

COMPONENT(WeaponsUI);

namespace {

constexpr double changeTime = 0.9;  // seconds until the new weapon is ready

}  // namespace

void WeaponsUI::Describe(Type<WeaponsUI>& type) {
  type.AddFields<&WeaponsUI::slots, &WeaponsUI::tutorialHands>();
}

void WeaponsUI::OnStart() {
  LevelEvents::inPosition.Add(this, [this] { hasPostmanArrived = true; });
  LevelProgression::OnceInitialized(*this, &WeaponsUI::Init);
}

void WeaponsUI::Init() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  int armed = 0;
  for (int i = 0; i < static_cast<int>(slots.size()); ++i) {
    slots[i]->clicked.Add(this, [this, i] { SelectWeapon(i); });
    Weapon* weapon = player ? player->loadout->Weapons[i] : nullptr;
    slots[i]->Object().SetActive(weapon);
    if (!weapon) continue;
    slots[i]->Setup(*weapon, AmmoInSlot(i), SpareShotsInSlot(i), armed == 0);
    if (++armed != 2 || PlayerProgress::HintSwitchWeapons) continue;
    PlayerProgress::HintSwitchWeapons = true;
    taughtSlot = i;
  }
  if (!PlayedLevel::Current().WeaponOnTrial() && !PlayedLevel::Current().IsTower()) {
    PlayerProgress::Instance()->weaponEquiped.Add(this, &WeaponsUI::ApplyWeapon);
    PlayerProgress::Instance()->spareShotsGiven.Add(this, &WeaponsUI::AddBoughtSpareShots);
  }
  LevelEvents::firedWithoutAmmo.Add(this, &WeaponsUI::ShakeWeapon);
  LevelEvents::ammoGiven.Add(this, &WeaponsUI::ShowAmmo);
  LevelEvents::ammoBought.Add(this, &WeaponsUI::SelectRefilledWeapon);
  LevelEvents::shotFired.Add(this, &WeaponsUI::ShowAmmo);
  LevelEvents::respawnPlayer.Add(this, &WeaponsUI::ShowAmmo);  // the ammunition may have changed meanwhile
}

int WeaponsUI::AmmoInSlot(int index) const {
  const PlayerController* player = PlayerDynamicHolder::Player();
  return player ? player->loadout->Ammo[index] : 0;
}

int WeaponsUI::SpareShotsInSlot(int index) const {
  const PlayerController* player = PlayerDynamicHolder::Player();
  return player ? player->loadout->Spares[index] : 0;
}

void WeaponsUI::OnFrame() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  const bool isFree = ShootingManager::CanShoot() || !hasPostmanArrived;
  const bool on = isFree && Time::Now() >= switchableFrom && !(player && player->aim->IsFiringVolley());
  for (const Ref<WeaponSlot>& slot : slots) slot->SetInteractable(on);
  for (int i = 0; i < static_cast<int>(tutorialHands.size()); ++i)
    tutorialHands[i]->SetActive(i == taughtSlot && player && !player->isDead);
}

void WeaponsUI::SelectWeapon(int index) {
  PlayerController* player = PlayerDynamicHolder::LivingPlayer();
  WeaponSlot& chosen = *slots[index];
  if (!player) return;
  if (chosen.AmmoLeft() == 0) return LevelEvents::shotsRequested.Raise(chosen.weapon);
  if (chosen.IsSelected()) return;
  for (const Ref<WeaponSlot>& slot : slots) slot->Select(slot == &chosen);
  taughtSlot = -1;
  switchableFrom = Time::Now() + changeTime;
  player->loadout->ChangeWeapon(chosen.weapon);
}

void WeaponsUI::ShowAmmo() {
  for (int i = 0; i < static_cast<int>(slots.size()); ++i)
    if (slots[i]->weapon) slots[i]->SetAmmo(AmmoInSlot(i), SpareShotsInSlot(i));
}

// The player can buy spare shots in the level's gem shop.
void WeaponsUI::AddBoughtSpareShots() {
  PlayerController* player = PlayerDynamicHolder::Player();
  if (!player) return;
  player->loadout->LoadSpares();
  ShowAmmo();
}

// Selects the weapon whose shots were bought.
void WeaponsUI::SelectRefilledWeapon(Weapon* weapon) {
  ShowAmmo();
  for (int i = 0; i < static_cast<int>(slots.size()); ++i)
    if (slots[i]->weapon == weapon) SelectWeapon(i);
}

void WeaponsUI::ApplyWeapon(Weapon* weapon, int index) {
  if (!weapon || index < 1 || index > static_cast<int>(slots.size())) return;
  WeaponSlot& slot = *slots[index - 1];
  const bool isReplaced = slot.IsSelected();
  slot.Object().SetActive(true);
  std::vector<Weapon*> weapons;
  for (const Ref<WeaponSlot>& each : slots) weapons.push_back(each == &slot ? weapon : each->weapon);
  if (PlayerController* player = PlayerDynamicHolder::Player())
    player->loadout->ApplyNewWeapon(weapons, isReplaced, weapon);
  slot.Setup(*weapon, AmmoInSlot(index - 1), SpareShotsInSlot(index - 1), isReplaced);
}

void WeaponsUI::ShakeWeapon(Weapon* weapon) {
  for (const Ref<WeaponSlot>& slot : slots)
    if (slot->weapon == weapon) slot->ShakeWeapon();
}

}  // namespace quill

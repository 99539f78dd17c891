#include "game/play/player/player_loadout.h"

#include <algorithm>
#include <numeric>

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/base/cheats.h"
#include "game/base/open_scene.h"
#include "game/play/player/player_aim.h"
#include "game/play/player/player_controller.h"
#include "game/play/weapons/player_weapon.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/tower_loan.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(PlayerLoadout);

void PlayerLoadout::Describe(Type<PlayerLoadout>& type) {
  type.AddFields<&PlayerLoadout::weaponHolders>();
  type.AddClipMethods<&PlayerLoadout::SwitchWeapons, &PlayerLoadout::EnableShoot,
                      &PlayerLoadout::ReviveResetWepaonPosition>();
}

void PlayerLoadout::OnCreate() {
  player = Get<PlayerController>();
  anim = GetInChildren<Animator>();
}

int PlayerLoadout::ActiveSlot() const {
  const auto active = std::ranges::find_if(
      weaponHolders, [](const Ref<SceneObject>& each) { return each && each->ActiveSelf(); });
  return active == weaponHolders.end() ? -1 : static_cast<int>(active - weaponHolders.begin());
}

PlayerWeapon* PlayerLoadout::HeldWeapon() const {
  const int slot = ActiveSlot();
  return slot < 0 ? nullptr : playerWeapons[slot].Get();
}

void PlayerLoadout::Arm() {
  const PlayerProgress& progress = *PlayerProgress::Instance();
  if (PlayedLevel::Current().IsTower()) {
    SetWeapons({TowerLoan::Launcher()});
  } else if (Weapon* tried = PlayedLevel::Current().WeaponOnTrial()) {
    SetWeapons({tried});
  } else {
    SetWeapons({progress.EquippedWeapon(1), progress.EquippedWeapon(2), progress.EquippedWeapon(3)});
    LoadSpares();
  }
}

void PlayerLoadout::SetWeapons(const std::vector<Weapon*>& weapons) {
  for (int i = 0; i < std::min<int>(weapons.size(), slots); ++i) {
    if (!weapons[i]) continue;
    Ammo[i] = PlayedLevel::Current().ShotsFor(*weapons[i]);
    Spares[i] = 0;
    SetWeapon(i, weapons[i]);
  }
  const auto armed = std::ranges::find_if(Weapons, [](const Weapon* each) { return each; });
  if (!ActiveWeapon() && armed != Weapons.end()) HoldWeaponOfSlot(static_cast<int>(armed - Weapons.begin()));
  player->ShowPose(PlayerController::State::idle);  // weapons held at the hip need another pose
}

void PlayerLoadout::SetWeapon(int slot, Weapon* weapon) {
  RemoveWeapon(slot);
  Weapons[slot] = weapon;
  if (!weapon) return;
  SceneObject* made = Assets::Instantiate(weapon->weaponType, {.parent = weaponHolders[slot].Get()});
  PlayerWeapon* held = made ? made->Get<PlayerWeapon>() : nullptr;
  if (!held) return;
  held->Setup(*weapon);
  held->PreloadProjectileAssets();
  held->ShowScope(hasScope);
  playerWeapons[slot] = held;
}

void PlayerLoadout::TakeOverLoadout(const Loadout& kept) {
  hasScope = kept.hasScope;
  for (int i = 0; i < slots; ++i) SetWeapon(i, kept.Weapons[i]);
  Ammo = kept.Ammo;
  Spares = kept.Spares;
  UpdateHasAmmo();
  HoldWeaponOfSlot(kept.activeWeaponIndex);
}

void PlayerLoadout::RemoveWeapon(int slot) {
  if (PlayerWeapon* weapon = playerWeapons[slot].Get()) weapon->Object().DestroyNow();
}

void PlayerLoadout::HoldWeaponOfSlot(int slot) {
  for (int i = 0; i < slots; ++i) weaponHolders[i]->SetActive(i == slot);
  activeWeaponIndex = slot;
}

void PlayerLoadout::ApplyNewWeapon(const std::vector<Weapon*>& weapons, bool isCurrentWeaponReplaced,
                                   Weapon* newWeapon) {
  for (int i = 0; i < std::min<int>(weapons.size(), slots); ++i) {
    if (weapons[i] && weapons[i] == newWeapon) {
      Ammo[i] = newWeapon->maxAmmo;
      Spares[i] = 0;
    }
    // Keeps unchanged weapons: one may be about to fire.
    if (weapons[i] != Weapons[i]) SetWeapon(i, weapons[i]);
  }
  LoadSpares();
  if (isCurrentWeaponReplaced) player->ShowPose(PlayerController::State::idle);
}

void PlayerLoadout::ChangeWeapon(Weapon* weapon) {
  const auto chosen = std::ranges::find(Weapons, weapon);
  if (chosen == Weapons.end()) return;
  activeWeaponIndex = static_cast<int>(chosen - Weapons.begin());
  // Picks one of two clips at random. A clip that is still playing wouldn't restart, so in that case the
  // other one is used.
  const bool isTossed =
      anim->IsInState("Swap Over") || (!anim->IsInState("Swap Toss") && Random::Range(0, 2) == 1);
  swapState = isTossed ? SwapWeaponState::bazooka2 : SwapWeaponState::bazooka1;
  player->aim->LowerWeapon();
  anim->SetInteger("swapState", static_cast<int>(swapState));
  SoundManager::PlayOnce("Switch_Weapon"_sound);
}

void PlayerLoadout::Present(Weapon* weapon) {
  if (weapon == ActiveWeapon()) return;
  if (!ActiveWeapon()) return SetWeapons({weapon});
  int spare = 0;
  while (spare == ActiveSlot() || spare == activeWeaponIndex) ++spare;
  SetWeapon(spare, weapon);
  ChangeWeapon(weapon);
}

// Called by the animation clip while the old weapon is out of view.
void PlayerLoadout::SwitchWeapons() {
  HoldWeaponOfSlot(activeWeaponIndex);
  player->ShowPose(PlayerController::State::idle);
}

void PlayerLoadout::EnableShoot() {
  player->ShowPose(PlayerController::State::idle);
  swapState = SwapWeaponState::none;
  anim->SetInteger("swapState", 0);
}

void PlayerLoadout::ReviveResetWepaonPosition() {
  for (const Ref<PlayerWeapon>& each : playerWeapons)
    if (each) each->Object().SetLocalPosition({});
}

void PlayerLoadout::DetachWeapon() {
  if (PlayerWeapon* weapon = HeldWeapon()) weapon->DetachWeapon();
}

void PlayerLoadout::ShowScope(bool on) {
  hasScope = on;
  for (const Ref<PlayerWeapon>& each : playerWeapons)
    if (each) each->ShowScope(on);
}

// --- Ammunition

// Loads none in trials, so that the player keeps the spare shots.
void PlayerLoadout::LoadSpares() {
  for (int i = 0; i < slots; ++i) {
    if (!Weapons[i] || PlayedLevel::Current().IsTrial()) continue;
    const int spares = PlayerProgress::SpareShotsFor(*Weapons[i]);
    Ammo[i] += spares - std::exchange(Spares[i], spares);
  }
  UpdateHasAmmo();
}

void PlayerLoadout::AddAmmo(const Weapon* weapon, int ammo) {
  for (int i = 0; i < slots; ++i)
    if (Weapons[i] == weapon) Ammo[i] += ammo;
  UpdateHasAmmo();
}

// Ammunition is unlimited outside levels.
void PlayerLoadout::SpendShot() {
  if (!Cheats::infiniteAmmo && !PlayedLevel::Current().WeaponOnTrial() && ScenesLoader::IsInLevel()) {
    const int slot = ActiveSlot();
    if (--Ammo[slot] < Spares[slot]) {
      --Spares[slot];
      PlayerProgress::SpendSpareShot(*Weapons[slot]);
    }
    const int left = std::accumulate(Ammo.begin(), Ammo.end(), 0);
    if (left == 1) SoundManager::PlayOnce("Last_Shot"_sound);
  }
  UpdateHasAmmo();
}

void PlayerLoadout::UpdateHasAmmo() const {
  for (int i = 0; i < slots; ++i)
    if (playerWeapons[i]) playerWeapons[i]->hasAmmo = Ammo[i] > 0 || !ScenesLoader::IsInLevel();
}

bool PlayerLoadout::IsWeaponAmmoZero(const Weapon* weapon) const {
  for (int i = 0; i < slots; ++i)
    if (Weapons[i] && Weapons[i]->weaponType == weapon->weaponType && Ammo[i] == 0) return true;
  return false;
}

bool PlayerLoadout::IsOutOfAmmo() const {
  return std::ranges::all_of(Ammo, [](int shots) { return shots <= 0; });
}

// Always true outside levels, unless the postman is dead.
bool PlayerLoadout::HasAmmo() const {
  if (player->isDead) return false;
  if (Cheats::infiniteAmmo) return true;
  const int slot = ActiveSlot();
  return !ScenesLoader::IsInLevel() || (slot >= 0 && Ammo[slot] > 0);
}

}  // namespace quill

#include "game/screens/map/level_info_player_ui.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/play/display/weapon_slot.h"
#include "game/play/player/player_controller.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/tower_loan.h"
#include "game/screens/map/level_info_panel.h"
#include "game/screens/map/level_map_manager.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(LevelInfoWeaponSlot);
COMPONENT(LevelInfoPlayerUI);

namespace {

// Returns the animator's "swapState" for a change of weapons, depending on how both are held. The next higher
// number is a second clip for the same change.
int AnimatorStateForSwap(const Weapon* from, const Weapon* to) {
  const bool wasAtHip = from && from->heldAtHip, isAtHip = to && to->heldAtHip;
  return wasAtHip ? (isAtHip ? 7 : 5) : (isAtHip ? 3 : 1);
}

bool IsInTower() { return LevelMapManager::Instance()->IsTower(); }

int AmmoInShownLevel(const Weapon* weapon) {
  return weapon ? LevelInfoPanel::Instance()->Shown().ShotsFor(*weapon) : 0;
}

}  // namespace

void LevelInfoWeaponSlot::Describe(Type<LevelInfoWeaponSlot>& type) {
  type.AddFields<&LevelInfoWeaponSlot::projectileImage, &LevelInfoWeaponSlot::ammoBar,
                 &LevelInfoWeaponSlot::ammoFill, &LevelInfoWeaponSlot::selectedSprite,
                 &LevelInfoWeaponSlot::spareShots>();
}

void LevelInfoWeaponSlot::Setup(Weapon* newWeapon, int shots) {
  weapon = newWeapon;
  Object().SetActive(weapon);
  if (!weapon) return;
  projectileImage->sprite = Sprites::Find(weapon->projectileImageRef);
  projectileImage->Object().SetLocalScale({weapon->projectileIconScale, weapon->projectileIconScale});
  ShowGauge(*ammoBar, *ammoFill, shots);
  ShowSpareShots(*spareShots, IsInTower() ? 0 : PlayerProgress::SpareShotsFor(*weapon));
}

void LevelInfoWeaponSlot::SetSelected(bool selected) {
  Get<Image>()->overrideSprite = selected ? selectedSprite : nullptr;
}

void LevelInfoPlayerUI::Describe(Type<LevelInfoPlayerUI>& type) {
  type.AddFields<&LevelInfoPlayerUI::weaponHolders, &LevelInfoPlayerUI::weaponSlots,
                 &LevelInfoPlayerUI::skillSlots, &LevelInfoPlayerUI::pet>();
  type.AddClipMethods<&LevelInfoPlayerUI::SwitchWeapons, &LevelInfoPlayerUI::EnableShoot>();
}

void LevelInfoPlayerUI::OnCreate() {
  anim = Get<Animator>();
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;
  pet->SetActive(!IsInTower());
  if (IsInTower()) return SetWeapon(0, TowerLoan::Launcher());
  for (int slot = 0; slot < 3; ++slot) SetWeapon(slot, progress->EquippedWeapon(slot + 1));
  progress->weaponEquiped.Add(this, [this](Weapon* weapon, int slot) {
    SetWeapon(slot - 1, weapon);
    CloseSlotGaps();
  });
  for (const Ref<LevelInfoWeaponSlot>& each : weaponSlots)
    each->Get<Button>()->clicked.Add(this, [this, slot = each] { ChangeWeapon(slot->GetWeapon()); });
  CloseSlotGaps();
}

void LevelInfoPlayerUI::SetWeapon(int slot, Weapon* weapon) {
  if (!weapon) return;
  Weapons[slot] = weapon;
  SceneObject& holder = *weaponHolders[slot];
  if (SceneObject* old = holder.Child(0)) old->DestroyNow();
  Assets::Instantiate(weapon->weaponType, {.parent = &holder});
}

// Moves the weapons to the first slots and hides the empty ones.
void LevelInfoPlayerUI::CloseSlotGaps() {
  auto packed = Weapons;
  std::stable_partition(packed.begin(), packed.end(), [](const Weapon* each) { return each; });
  for (int slot = 0; slot < 3; ++slot) weaponSlots[slot]->Setup(packed[slot], AmmoInShownLevel(packed[slot]));
  if (std::ranges::find(packed, activeWeapon) == packed.end() || !activeWeapon) activeWeapon = packed[0];
  SwitchWeapons();
}

// Shows the equipped skills and hides empty slots. Skills can't be used in the tower.
void LevelInfoPlayerUI::ShowSkills() const {
  const PlayerProgress* progress = PlayerProgress::Instance();
  for (int slot = 0; slot < 3; ++slot) {
    const Skill* skill = !progress || IsInTower() ? nullptr : progress->EquippedSkill(slot + 1);
    skillSlots[slot]->SetActive(skill);
    if (!skill) continue;
    skillSlots[slot]->Find("skillImage")->Get<Image>()->sprite = Sprites::Find(skill->imageRef);
    skillSlots[slot]
        ->Find("Mana/manaCostText")
        ->Get<Label>()
        ->SetText(std::to_string(skill->ManaCostWith(progress->GetPet())));
  }
}

// Whenever the window opens, the postman starts from his idle pose with the current equipment.
void LevelInfoPlayerUI::OnEnable() {
  anim->Play("Base Layer.Bazooka Idle");
  anim->Advance(1);  // skips the part in which the postman would slide in through the window's frame
  CloseSlotGaps();
  ShowSkills();
}

void LevelInfoPlayerUI::ChangeWeapon(Weapon* weapon) {
  if (weapon == activeWeapon) return;
  anim->SetInteger("swapState", AnimatorStateForSwap(activeWeapon, weapon) + Random::cosmetic.Range(0, 2));
  activeWeapon = weapon;
  for (const Ref<LevelInfoWeaponSlot>& each : weaponSlots) each->SetSelected(each->GetWeapon() == weapon);
  SoundManager::PlayOnce("Switch_Weapon"_sound);
}

void LevelInfoPlayerUI::SwitchWeapons() {
  for (int slot = 0; slot < 3; ++slot)
    weaponHolders[slot]->SetActive(activeWeapon && Weapons[slot] == activeWeapon);
  for (const Ref<LevelInfoWeaponSlot>& each : weaponSlots)
    each->SetSelected(each->GetWeapon() == activeWeapon);
  anim->SetInteger("swapState", 0);
  anim->SetInteger("state", PlayerController::PoseNumber(activeWeapon, PlayerController::State::idle));
}

}  // namespace quill

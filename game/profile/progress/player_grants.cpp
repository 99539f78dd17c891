// The one place that gives the player something and takes it away.
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"

namespace quill {

bool PlayerProgress::Give(const Grant& grant, const std::string& onlyOnceFor) {
  const bool isGiven = !onlyOnceFor.empty() && Storage::GetBool(onlyOnceFor);
  if (isGiven || gold + grant.gold < 0 || gems + grant.gems < 0) return false;
  SetGold(gold + grant.gold);
  SetGems(gems + grant.gems);
  if (grant.mana != 0) SetCurrentMana(currentMana + grant.mana);
  for (const auto& [weapon, amount] : grant.shots) AddShots(*weapon, amount);
  for (const AnyItem& item : grant.items) std::visit([this](auto* each) { Add(*each); }, item);
  for (const AnyItem& item : grant.unlocked) std::visit([this](auto* each) { Unlock(*each); }, item);
  if (grant.equips || grant.dresses) EquipNew(grant);
  if (grant.noAds) PurchaiseIAP::BuyNoAds();
  if (!onlyOnceFor.empty()) Storage::SetBool(onlyOnceFor, true);
  Storage::ForceSave();
  if (grant.gold != 0 || grant.gems != 0) moneyChanged.Raise();
  if (grant.items.empty() && grant.unlocked.empty()) return true;
  FindNewShopItems();
  itemsChanged.Raise();
  return true;
}

void PlayerProgress::SetGold(std::int64_t amount) {
  gold = amount;
  Storage::SetLong("PlayerGold", gold);
}

void PlayerProgress::SetGems(std::int64_t amount) {
  gems = amount;
  Storage::SetLong("PlayerGems", gems);
}

// Those for a weapon that he doesn't have wait in the save until he does.
void PlayerProgress::AddShots(Weapon& weapon, int amount) {
  const auto owned = weapons.find(&weapon);
  const int before = owned == weapons.end() ? Storage::GetInt(weapon.name) : owned->second;
  const int now = std::max(0, before + amount);
  if (owned != weapons.end()) owned->second = now;
  Storage::SetInt(weapon.name, now);
}

void PlayerProgress::Add(const Weapon& weapon) {
  AddWeapon(weapon.id, weapon.ammoGiftUponPurchase, ItemOwnership::Owned);
}
void PlayerProgress::Add(const Armor& armor) { AddArmor(armor.id, ItemOwnership::Owned); }
void PlayerProgress::Add(const Skill& skill) { AddSkill(skill.id, 1, ItemOwnership::Owned); }
void PlayerProgress::Add(const Pet& pet) { AddPet(pet.id, 1, ItemOwnership::Owned); }

void PlayerProgress::Unlock(const Weapon& weapon) { AddWeapon(weapon.id, 0, ItemOwnership::Unlocked); }
void PlayerProgress::Unlock(const Armor& armor) { AddArmor(armor.id, ItemOwnership::Unlocked); }
void PlayerProgress::Unlock(const Skill& skill) { AddSkill(skill.id, 0, ItemOwnership::Unlocked); }
void PlayerProgress::Unlock(const Pet& pet) { AddPet(pet.id, 0, ItemOwnership::Unlocked); }

// Nothing new throws out what is as new.
void PlayerProgress::EquipNew(const Grant& grant) {
  const auto isNew = [&](const GameItem* worn) {
    return std::ranges::any_of(grant.items, [&](const AnyItem& each) { return &ItemOf(each) == worn; });
  };
  for (const AnyItem& item : grant.items) {
    if (std::holds_alternative<Pet*>(item) && isNew(equippedPet)) continue;
    if (Weapon* const* weapon = std::get_if<Weapon*>(&item);
        weapon && isNew(equippedWeapons[2]) && !isNew(equippedWeapons[1]))
      EquipWeapon(*weapon, true, false);
    else
      Equip(item, grant.dresses || !std::holds_alternative<Armor*>(item));
  }
}

}  // namespace quill

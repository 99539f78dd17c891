// The only place where the player receives or pays anything.
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"

namespace quill {

bool PlayerProgress::Give(const Grant& grant, const std::string& onlyOnceFor) {
  const bool isGiven = !onlyOnceFor.empty() && Storage::GetBool(onlyOnceFor);
  if (isGiven || Gold() + grant.gold < 0 || Gems() + grant.gems < 0) return false;
  gold = Gold() + grant.gold;
  gems = Gems() + grant.gems;
  if (grant.mana != 0) SetCurrentMana(currentMana + grant.mana);
  for (const SpareShots& each : grant.shots) AddSpareShots(*each.weapon, each.amount);
  for (const AnyItem& item : grant.items) AddOwnedItem(item);
  for (const AnyItem& item : grant.unlocked) Unlock(item);
  if (grant.equips) EquipNewItems(grant);
  if (grant.noAds) PurchaiseIAP::BuyNoAds();
  if (!onlyOnceFor.empty()) Storage::SetBool(onlyOnceFor, true);
  Storage::ForceSave();
  if (grant.gold != 0 || grant.gems != 0) moneyChanged.Raise();
  if (!grant.items.empty() || !grant.unlocked.empty()) itemsChanged.Raise();
  if (!grant.shots.empty()) spareShotsGiven.Raise();
  return true;
}

// Equips the new items without replacing one that came with the same grant.
void PlayerProgress::EquipNewItems(const Grant& grant) {
  const auto isNew = [&](EquipmentPlace place) {
    const auto worn = EquippedItem(place);
    return worn && std::ranges::count(grant.items, *worn) > 0;
  };
  using Place = EquipmentPlace;
  for (const AnyItem& item : grant.items) {
    if (Equip(item, false)) continue;  // there was a free slot
    if (std::holds_alternative<Armor*>(item) && !grant.replacesArmor) continue;
    if (std::holds_alternative<Pet*>(item) && isNew(Place::Pet)) continue;
    if (std::holds_alternative<Weapon*>(item) && isNew(Place::Weapon3) && !isNew(Place::Weapon2))
      EquipAt(item, Place::Weapon2);
    else
      Equip(item, true);
  }
}

}  // namespace quill

#include "game/profile/progress/rewards_receiver.h"

#include <algorithm>

#include "game/play/player/player_clothing.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/ui/panels/money_ui_manager.h"

namespace quill {

namespace {

template <class Item>
bool GiveItemNamed(ItemDatabase<Item>& database, const std::string& name, bool autoEquip) {
  const auto found = std::find_if(database.Items.begin(), database.Items.end(),
                                  [&](const Item& each) { return each.name == name; });
  if (found == database.Items.end()) return false;
  RewardsReceiver::Own(*found);
  if (!autoEquip) return true;
  RewardsReceiver::Equip(*found);
  if constexpr (std::is_same_v<Item, Armor>) RewardsReceiver::ShowWorn(*found);
  return true;
}

void Give(const RewardData& reward, bool autoEquip) {
  if (reward.NoAds) PurchaiseIAP::BuyNoAds();
  if (reward.Gold) MoneyUIManager::Instance()->IncreaseGold(*reward.Gold, true, true);
  if (reward.Crystals) MoneyUIManager::Instance()->IncreaseGems(*reward.Crystals, true, true);
  if (reward.ItemName.empty()) return;
  PlayerProgress& progress = *PlayerProgress::Instance();
  if (!GiveItemNamed(progress.weaponsManager, reward.ItemName, autoEquip))
    GiveItemNamed(progress.armorsManager, reward.ItemName, autoEquip);
}

bool CanGive() { return MoneyUIManager::Instance() && PlayerProgress::Instance(); }

Routine GiveAll(std::vector<RewardData> rewards, bool autoEquip) {
  while (!CanGive()) co_await NextFrame();
  for (const RewardData& each : rewards) Give(each, autoEquip);
}

}  // namespace

void RewardsReceiver::Receive(std::vector<RewardData> rewards, bool autoEquip) {
  static_cast<void>(GiveAll(std::move(rewards), autoEquip));
}

void RewardsReceiver::Own(const Weapon& weapon) {
  PlayerProgress::Instance()->AddWeapon(weapon.id, weapon.ammoGiftUponPurchase, ItemOwnership::Owned);
}

void RewardsReceiver::Own(const Armor& armor) {
  PlayerProgress::Instance()->AddArmor(armor.id, ItemOwnership::Owned);
}

void RewardsReceiver::Equip(Weapon& weapon) {
  PlayerProgress& progress = *PlayerProgress::Instance();
  progress.EquipWeapon(&weapon, false, progress.EquippedWeapon(2));
}

void RewardsReceiver::Equip(Armor& armor) {
  PlayerProgress& progress = *PlayerProgress::Instance();
  if (armor.armorType == ArmorType::Helmet) {
    if (!progress.EquippedHelmet()) progress.EquipHelmet(&armor, true);
  } else {
    if (!progress.EquippedArmor()) progress.EquipArmor(&armor, true);
  }
}

void RewardsReceiver::ShowWorn(const Armor& armor) {
  const PlayerProgress& progress = *PlayerProgress::Instance();
  PlayerClothing* clothing = PlayerClothing::Instance();
  if (!clothing) return;
  if (progress.EquippedHelmet() == &armor) clothing->SetHelmet(&armor);
  if (progress.EquippedArmor() == &armor) clothing->SetArmor(&armor);
}

}  // namespace quill

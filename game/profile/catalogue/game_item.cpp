#include "game/profile/catalogue/game_item.h"

#include <algorithm>

namespace quill {

#define FIELD(name) type.Field(#name, &Item::name)

void GameItem::Describe(Type<GameItem>& type) {
  using Item = GameItem;
  FIELD(name);
  FIELD(id);
  FIELD(imageRef);
  FIELD(availableInShop);
  FIELD(isPremiumItem);
  FIELD(isSpecial);
  FIELD(price);
  FIELD(unlockStarAmount);
  FIELD(unlockPrice);
  FIELD(trialLevel);
}

void Weapon::Describe(Type<Weapon>& type) {
  using Item = Weapon;
  type.Inherit<GameItem>();
  FIELD(projectileImageRef);
  FIELD(gravityScale);
  FIELD(projectileRadius);
  FIELD(projectilePrice);
  FIELD(projectilePriceInGame);
  FIELD(projectileCostGold);
  FIELD(ammoGiftUponPurchase);
  FIELD(maxAmmo);
  FIELD(force);
  FIELD(forceMultiplyer);
  FIELD(projectileInPool);
  FIELD(shotSparkInPool);
  FIELD(shootSound);
  FIELD(equipSound);
  FIELD(weaponType);
  FIELD(spreadMultiplier);
  FIELD(volleySize);
  FIELD(projectileIconScale);
  FIELD(projectileIconTurn);
  FIELD(heldAtHip);
  FIELD(alwaysAtFullForce);
  FIELD(sparkStaysAtMuzzle);
  FIELD(HasTestLevel);
  FIELD(UseExactAmountAndPrices);
  FIELD(GameProjectileAmount1);
  FIELD(GameProjectileAmount2);
  FIELD(GameProjectileAmount3);
  FIELD(GameProjectilesPrice1);
  FIELD(GameProjectilesPrice2);
}

int Weapon::ShotsWith(const Pet* pet) const {
  return maxAmmo + (pet && weaponType == WeaponType::BasicBazooka ? pet->extraRockets : 0);
}

void Armor::Describe(Type<Armor>& type) {
  using Item = Armor;
  type.Inherit<GameItem>();
  FIELD(armorType);
  FIELD(goldReward);
  FIELD(armorSet);
  FIELD(healthBonus);
  FIELD(manaBonus);
  FIELD(equipSound);
}

void Skill::Describe(Type<Skill>& type) {
  using Item = Skill;
  type.Inherit<GameItem>();
  FIELD(manaCost);
  FIELD(effectDuration);
  FIELD(skillType);
}

int Skill::ManaCostWith(const Pet* pet) const {
  if (!pet || pet->cheaperSkill.value_or(skillType) != skillType) return manaCost;
  return std::max(1, manaCost - pet->savedMana);
}

void Pet::Describe(Type<Pet>& type) {
  using Item = Pet;
  type.Inherit<GameItem>();
  FIELD(petType);
  FIELD(healthBonus);
  FIELD(manaBonus);
  FIELD(equipSound);
  FIELD(extraForce);
  FIELD(extraRockets);
  FIELD(extraGems);
  FIELD(savedMana);
  FIELD(cheaperSkill);
  FIELD(extraAimedShots);
  FIELD(smallMeteors);
  FIELD(extraStorms);
}

}  // namespace quill

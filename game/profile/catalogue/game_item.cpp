#include "game/profile/catalogue/game_item.h"

#include <algorithm>

namespace quill {

void GameItem::Describe(Type<GameItem>& type) {
  type.AddFields<&GameItem::name, &GameItem::id, &GameItem::imageRef, &GameItem::availableInShop,
                 &GameItem::isPremiumItem, &GameItem::isSpecial, &GameItem::price,
                 &GameItem::unlockStarAmount, &GameItem::unlockPrice, &GameItem::trialLevel>();
}

void Weapon::Describe(Type<Weapon>& type) {
  type.InheritFrom<GameItem>();
  type.AddFields<
      &Weapon::projectileImageRef, &Weapon::gravityScale, &Weapon::projectileRadius,
      &Weapon::projectilePriceInGame, &Weapon::projectileCostGold, &Weapon::maxAmmo, &Weapon::force,
      &Weapon::forceMultiplyer, &Weapon::projectileInPool, &Weapon::shotSparkInPool, &Weapon::shootSound,
      &Weapon::equipSound, &Weapon::weaponType, &Weapon::spreadMultiplier, &Weapon::volleySize,
      &Weapon::projectileIconScale, &Weapon::projectileIconTurn, &Weapon::heldAtHip,
      &Weapon::alwaysAtFullForce, &Weapon::sparkStaysAtMuzzle, &Weapon::UseExactAmountAndPrices,
      &Weapon::GameProjectileAmount1, &Weapon::GameProjectileAmount2, &Weapon::GameProjectileAmount3,
      &Weapon::GameProjectilesPrice1, &Weapon::GameProjectilesPrice2>();
}

int Weapon::ShotsWith(const Pet* pet) const {
  return maxAmmo + (pet && weaponType == "BasicBazooka"_template ? pet->extraRockets : 0);
}

void Armor::Describe(Type<Armor>& type) {
  type.InheritFrom<GameItem>();
  type.AddFields<&Armor::armorType, &Armor::goldReward, &Armor::armorSet, &Armor::healthBonus,
                 &Armor::manaBonus, &Armor::equipSound>();
}

void Skill::Describe(Type<Skill>& type) {
  type.InheritFrom<GameItem>();
  type.AddFields<&Skill::manaCost, &Skill::effectDuration, &Skill::skillType, &Skill::aim>();
}

int Skill::ManaCostWith(const Pet* pet) const {
  if (!pet || pet->cheaperSkill.value_or(skillType) != skillType) return manaCost;
  return std::max(1, manaCost - pet->savedMana);
}

void Pet::Describe(Type<Pet>& type) {
  type.InheritFrom<GameItem>();
  type.AddFields<&Pet::petType, &Pet::healthBonus, &Pet::manaBonus, &Pet::equipSound, &Pet::extraForce,
                 &Pet::extraRockets, &Pet::extraGems, &Pet::savedMana, &Pet::cheaperSkill,
                 &Pet::extraAimedShots, &Pet::smallMeteors, &Pet::extraStorms>();
}

}  // namespace quill

// Pets that give the postman something.
#pragma once

#include "game/play/player/pets/pet_controller.h"

namespace quill {

class Projectile;

// Gives one mana for every fifth enemy killed.
class IceDragon final : public PetController {
 public:
  void OnStart() override;

 private:
  void IncreaseCountOfEnemies();
  void ActivateSkill() override;

  int enemiesKilled = 0;
  int due = 0;  // mana earned but not yet given
};

// Gives gold for every enemy killed.
class ToothFairy final : public PetController {
 public:
  static void Describe(Type<ToothFairy>& type);
  void OnStart() override;

 private:
  void AddEnemy();
  void ActivateSkill() override;

  Vec2 goldPerEnemy{2, 5};  // minimum and maximum
  int killedEnemyCounter = 0;
};

// Lays two rockets, once per level, when the basic bazooka has none left.
class Pigeon final : public PetController {
 public:
  static void Describe(Type<Pigeon>& type);
  bool CanHelpWithoutAmmo() const override { return empty; }  // true while the egg is on its way
  void OnStart() override;

 private:
  void CheckShot(Weapon* weapon, Projectile* projectile);
  void ActivateSkill() override;
  void ShowEgg();
  void FinishSkill();

  int basicAmmoGift = 2;
  Ref<SceneObject> egg;
  Weapon* empty = nullptr;
};

}  // namespace quill

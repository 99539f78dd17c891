// Pets that find something for the postman.
#pragma once

#include "game/play/player/pets/pet_controller.h"

namespace quill {

class Projectile;

// A point of mana for every fifth enemy.
class IceDragon final : public PetController {
 public:
  void OnStart() override;

 private:
  void IncreaseCountOfEnemies();
  void ActivateSkill() override;

  int enemiesKilled = 0;
  int due = 0;  // mana
};

// Gold for every enemy.
class ToothFairy final : public PetController {
 public:
  static void Describe(Type<ToothFairy>& type);
  void OnStart() override;

 private:
  void AddEnemy();
  void ActivateSkill() override;

  Vec2 goldPerEnemy{2, 5};  // least and most
  int killedEnemyCounter = 0;
};

// Two rockets, once, when they have run out.
class Pigeon final : public PetController {
 public:
  static void Describe(Type<Pigeon>& type);
  bool HelpsTheEmptyHanded() const override { return empty; }  // the egg is on its way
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

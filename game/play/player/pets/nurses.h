// Pets that mend the postman.
#pragma once

#include "game/play/player/pets/pet_controller.h"

namespace quill {

// Heals him wholly, once, when half of his health is gone.
class Bee final : public PetController {
 public:
  void OnStart() override;

 private:
  void CheckHealth();
  void ActivateSkill() override;

  bool isActivated = false;
};

// Brings back a little for every few enemies.
class Bat final : public PetController {
 public:
  static void Describe(Type<Bat>& type);
  void OnStart() override;

 private:
  void AddEnemy();
  void ActivateSkill() override;

  int healthBonus = 10, enemiesAmount = 4;
  int enemiesCounter = 0;
  int due = 0;  // several times when many fall at once
};

// Gives him another life, with half of his health, for three mana. Never before a boss.
class Phoenix final : public PetController {
 public:
  void OnStart() override;

 private:
  void PlayerDied();
  void ActivateSkill() override;
};

}  // namespace quill

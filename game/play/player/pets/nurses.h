// Pets that heal the postman.
#pragma once

#include "game/play/player/pets/pet_controller.h"

namespace quill {

// Heals the postman fully, once, as soon as he has lost half of his health.
class Bee final : public PetController {
 public:
  void OnStart() override;

 private:
  void CheckHealth();
  void ActivateSkill() override;

  bool isActivated = false;
};

// Restores some of the postman's health for every few enemies killed.
class Bat final : public PetController {
 public:
  static void Describe(Type<Bat>& type);
  void OnStart() override;

 private:
  void AddEnemy();
  void ActivateSkill() override;

  int healthBonus = 10, enemiesAmount = 4;
  int enemiesCounter = 0;
  int due = 0;  // heals earned but not yet given
};

// Revives the postman with half of his health for three mana. Doesn't work in boss stages.
class Phoenix final : public PetController {
 public:
  void OnStart() override;

 private:
  void OnPlayerDied();
  void ActivateSkill() override;
};

}  // namespace quill

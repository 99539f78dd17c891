// Pets that join in with what the postman does.
#pragma once

#include "game/play/player/pets/pet_controller.h"

namespace quill {

class Projectile;

// Every shot draws in the stars that it passes.
class Cat final : public PetController {
 public:
  void OnStart() override;

 private:
  void AttachStarCollector(Weapon* weapon, Projectile* projectile);
  void StopSkill();

  int projectileCounter = 0;
};

// Enjoys the thunderstorm, which strikes twice as often for it.
class Snail final : public PetController {
 public:
  void OnStart() override;

 private:
  void StartSkill() override;
  void FinishSkill();
  void ActivateSkill() override { PlaySound("SnailSkillStart"_sound); }
};

// Breathes on the falling stars.
class FireDragon final : public PetController {
 public:
  void OnStart() override;

 private:
  void ActivateSkill() override { PlaySound("FireDragonSkill"_sound); }
};

}  // namespace quill

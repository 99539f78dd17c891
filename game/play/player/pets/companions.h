// Pets that react to the postman's actions.
#pragma once

#include "game/play/player/pets/pet_controller.h"

namespace quill {

class Projectile;

// With the cat, the postman's shots attract stars that they pass.
class Cat final : public PetController {
 public:
  void OnStart() override;

 private:
  void AttachStarCollector(Weapon* weapon, Projectile* projectile);
  void StopSkill();

  int projectileCounter = 0;
};

// Celebrates during thunderstorms, which have twice as many strikes with this pet (Pet::extraStorms).
class Snail final : public PetController {
 public:
  void OnStart() override;

 private:
  void StartSkill() override;
  void FinishSkill();
  void ActivateSkill() override { PlaySound("SnailSkillStart"_sound); }
};

// Breathes fire at the meteorite, which splits into several small ones with this pet (Pet::smallMeteors).
class FireDragon final : public PetController {
 public:
  void OnStart() override;

 private:
  void ActivateSkill() override { PlaySound("FireDragonSkill"_sound); }
};

}  // namespace quill

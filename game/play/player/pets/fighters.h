// Pets that fight for the postman.
#pragma once

#include "game/play/level/foe.h"
#include "game/play/player/pets/pet_controller.h"

namespace quill {

// Shoots the last enemy of a stage, and whoever comes too close.
class Duck final : public PetController {
 public:
  static void Describe(Type<Duck>& type);
  void OnFrame() override;

 private:
  Foe* FindTarget() const;
  void TakeAim();
  void Shoot();
  void Fire();
  void PistolSound() { PlaySound(PetAudio::DuckPistol); }
  void ShotgunSound() { PlaySound(PetAudio::DuckShotgun); }

  Ref<Foe> targetEnemy;
  double nextLook = 0;  // game time
};

// Catches what flies at him, and gives a rocket for every third catch.
class Frog final : public PetController {
 public:
  static void Describe(Type<Frog>& type);
  void OnTrigger(const Trigger& touch) override;

 private:
  void ActivateSkill() override;

  double coolDown = 5;  // seconds
  int projectilesForReward = 3;
  Ref<SceneObject> prey;
  double readyAt = 0;  // game time
  int projectilesEaten = 0;
};

// Takes one attacker with him, then leaves.
class Reaper final : public PetController {
 public:
  static void Describe(Type<Reaper>& type) { type.Inherit<PetController>(); }
  void OnStart() override;

 private:
  void CheckEnemy(Component* attacker);
  void ActivateSkill() override;
  void ReturnToPlayer();

  Ref<Foe> target;
  Vec2 startPos;
};

}  // namespace quill

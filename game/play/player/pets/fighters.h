// Pets that fight for the postman.
#pragma once

#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "game/play/level/enemy.h"
#include "game/play/player/pets/pet_controller.h"

namespace quill {

// Shoots enemies that come too close. Also shoots the last enemy of a stage, once, if it is in sight.
class Duck final : public PetController {
 public:
  static void Describe(Type<Duck>& type);
  bool CanHelpWithoutAmmo() const override { return true; }
  void OnStart() override;
  void OnFrame() override;

 private:
  static std::vector<Ref<Enemy>> Enemies();
  bool Sees(const Enemy& enemy) const;
  void CheckEnemies();
  void Draw(Enemy& target);
  void TakeAim();
  void Shoot();
  void Fire();
  void PistolSound() { Bang("DuckPistol"_sound); }
  void ShotgunSound() { Bang("DuckShotgun"_sound); }
  void Bang(const SoundName& sound) const;

  Ref<Enemy> targetEnemy;
  double nextSearchTime = 0;  // game time from which the duck looks for enemies again
};

// Catches enemy shots with his tongue, and gives the postman a rocket for every third one. The rockets only
// fit the basic bazooka.
class Frog final : public PetController {
 public:
  static void Describe(Type<Frog>& type);
  bool CanHelpWithoutAmmo() const override;
  void OnTrigger(const Trigger& touch) override;
  void OnLateFrame() override;

 private:
  void ActivateSkill() override { Start(&Frog::Catch); }
  bool IsPreyComing() const;
  Routine Hunt();
  Routine Catch();
  void Swallow();
  void GiveReward();
  static Weapon& Rewarded();
  Vec2 Mouth() const;

  double coolDown = 5;  // seconds
  int projectilesForReward = 3;
  Ref<SceneObject> tongue, tip;
  Ref<SpriteRenderer> morsel;  // shows the caught shot at the tip of the tongue
  Ref<SceneObject> prey;
  RoutineHandle hunt;
  double readyAt = 0;  // game time from which the frog can catch again
  int projectilesEaten = 0;
};

// Attacks the first enemy or turret that hurts the postman, then disappears.
class Reaper final : public PetController {
 public:
  bool CanHelpWithoutAmmo() const override { return true; }
  void OnStart() override;

 private:
  void CheckEnemy(Component* attacker);
  void ActivateSkill() override;
  bool Attack(SceneObject& victim) const;  // returns true if the hit did damage
  void ReturnToPlayer();

  Ref<SceneObject> target;
  Vec2 startPos;
  Tween returnFlight;
};

}  // namespace quill

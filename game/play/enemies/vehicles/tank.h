// A tank. It rolls in, raises its tower and fires. Hits break its door and the sections of its tower. When
// either is gone, the operator turns a crank to drive the tank back off the screen, and a repaired tank
// returns. The tank only dies with its operator.
#pragma once

#include "engine/assets/names.h"
#include "engine/tween/tween.h"
#include "game/play/enemies/enemy_controller.h"

namespace quill {

class ParticleSystem;
class TankOperator;
class TankSection;

class Tank final : public EnemyController {
 public:
  static void Describe(Type<Tank>& type);

  HitResult DamageEnemy(const DamageArgs& hit) override;
  void GetPoisoned() override {}

  void StartEscape();  // called when the operator has turned the tank around

 protected:
  void Init() override;
  void OnAlert() override;
  void Celebrate() override;
  void Burn() override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  // --- Driving and shooting
  Routine Fight();
  Tween Roll(double to, double pace);
  bool IsInView() const;
  void Halt();

  // --- Parts
  bool HasIntactCannon() const;
  int RemainingHealth() const;  // health of all parts together
  void ApplyDamage(int damage, double height);
  TankSection* SectionAt(double height) const;
  void DamageDoor();
  void BreakDoor();
  void RemoveProtectionOfOperator();
  void TakeFireDamage();

  // --- Without a door or a tower
  void RevealOperator();
  void ScareOperator();
  void StartOperatorCranking();
  Routine Escape();
  void ReplaceWithRepairedTank();

  Routine FallApart();

  double speed = 8, fallBackSpeed = 6;  // units per second
  double distanceFromPlayer = 45;       // units from the postman at which the tank stops
  double shootCooldown = 3.4;           // seconds between volleys
  double escapeDelay = 1;               // seconds before the exposed operator starts to turn the crank
  int doorHP = 3;
  TemplateName successor;

  std::vector<Ref<TankSection>> sections;  // of the tower, from the bottom up
  std::vector<Ref<SceneObject>> shell;     // parts that hide the operator
  Ref<TankOperator> crew;
  Ref<SceneObject> exhaust, gears, door, plank, doorMetal, doorWood, inside, skirt;
  std::vector<Ref<SceneObject>> sparks;
  Ref<ParticleSystem> exhaustSmoke, baseExplosionFX;

  RoutineHandle fight, escape;
  double start = 0;  // x coordinate
  int initialDoorHP = 0, initialHealth = 0;
  bool hasTowerRisen = false, isOpen = false;
};

}  // namespace quill

// A tank: it rolls in, raises its tower and fires. Hits break the tower's storeys and the door. Without
// either, its operator cranks it back to where it came from, and a mended one returns; it only dies with him.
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

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void GetPoisoned() override {}

  void StartEscape();  // the operator has turned it round

 protected:
  void Init() override;
  void OnAlert() override;
  void Celebrate() override;
  void Burn() override;
  void DieOf(const DamageArgs& hit) override;

 private:
  // --- Rolls in, and fires
  Routine Fight();
  Tween Roll(double to, double pace);
  bool IsInView() const;
  void Halt();

  // --- Its parts
  bool HasTower() const;
  int Left() const;  // health of all
  void Lose(int damage, double height);
  TankSection* StoreyAt(double height) const;
  void HitDoor();
  void BreakDoor();
  void RemoveProtectionOfOperator();
  void Scorch();

  // --- Without a door or a tower
  void OpenUp();
  void ScareOperator();
  void MakeOperatorCrank();
  Routine Escape();
  void BeReplaced();

  Routine FallApart();

  double speed = 8, fallBackSpeed = 6;  // units a second
  double distanceFromPlayer = 45;       // where it stops
  double shootCooldown = 3.4;           // seconds from one volley to the next
  double escapeDelay = 1;               // of the operator, once he is seen
  int doorHP = 3;
  TemplateName successor;

  std::vector<Ref<TankSection>> sections;  // from below
  std::vector<Ref<SceneObject>> shell;     // hides the operator
  Ref<TankOperator> crew;
  Ref<SceneObject> exhaust, gears, door, plank, doorMetal, doorWood, inside, skirt;
  std::vector<Ref<SceneObject>> sparks;
  Ref<ParticleSystem> exhaustSmoke, baseExplosionFX;

  RoutineHandle fight, escape;
  double start = 0;  // x
  int newDoorHP = 0, newHealth = 0;
  bool hasRisen = false, isOpen = false;
};

}  // namespace quill

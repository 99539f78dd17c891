// The giant wizard in his bathrobe. He flings lava from his ladle, after the first wound two drops at a time.
// The pepper on his head tells what a hit does to him: the yellow one takes him to his next place, the red
// one also leaves a guard behind, and the black one he swallows: out comes a dragon.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "game/play/enemies/launch_force.h"
#include "game/play/enemies/limbed_enemy.h"

namespace quill {

class ParticleSystem;

NAMED_ENUM(WizardType, Teleporting, EnemySpawning, Dragon)

class GiantWizardController final : public LimbedEnemy {
 public:
  static void Describe(Type<GiantWizardController>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;

 protected:
  void Init() override;
  void OnAlert() override;
  void Celebrate() override;
  void Hurt(const DamageArgs& hit) override;
  void Burn() override;
  void DieOf(const DamageArgs& hit) override;

 private:
  void Dress();
  void Rest();  // until the next throw
  void TakeAim() { SetPose("shoot"); }
  void DropStaff();

  bool IsAway() const;
  bool IsTurning() const;  // into the dragon
  Routine Teleport();
  Routine SpawnEnemy(Vec2 place);

  // --- Called by the clips
  void Alerted();
  void Shoot();
  void TeleportOut() { WhileAlive(Teleport()); }
  void SpawnDragon();
  void RemoveWizard();

  WizardType wizardType = WizardType::Teleporting;
  std::vector<Vec2> positions;  // one for each hit that he bears, in his stage; he starts at the first
  double minShootDelay = 2.5, maxShootDelay = 3.5;
  LaunchForce launch;
  std::vector<TemplateName> enemiesForSpawning;
  std::vector<int> spawnedEnemiesHitProbabilities;
  Ref<ParticleSystem> shootFX, teleportFX, despawnFX;

  bool isHurt = false;
  std::vector<Ref<EnemyController>> spawnedEnemies;  // no stage waits for them
};

}  // namespace quill

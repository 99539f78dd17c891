// The giant wizard in a bathrobe. It throws lava from its ladle, two drops at a time once it has been hurt.
// The pepper on its head shows its type, which decides what a hit does: a wizard with a yellow pepper
// teleports, one with a red pepper also summons a guard, and one with a black pepper turns into a dragon.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "game/play/enemies/limbed_enemy.h"
#include "game/play/enemies/lob_aim.h"

namespace quill {

class ParticleSystem;

NAMED_ENUM(WizardType, Teleporting, EnemySpawning, Dragon)

class GiantWizardController final : public LimbedEnemy {
 public:
  static void Describe(Type<GiantWizardController>& type);

  HitResult DamageEnemy(const DamageArgs& hit) override;

 protected:
  void Init() override;
  void OnAlert() override;
  void Celebrate() override;
  void Hurt(const DamageArgs& hit) override;
  void Burn() override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  void ChooseClothesForType();
  void Rest();  // waits for the next throw
  void TakeAim() { SetPose("shoot"); }
  void DropStaff();

  bool IsInvisible() const;
  bool IsTurningIntoDragon() const;
  Routine Teleport();
  Routine SpawnEnemy(Vec2 place);

  // --- Called by the clips
  void Alerted();
  void Shoot();
  void TeleportOut() { StartWhileAlive(Teleport()); }
  void SpawnDragon();
  void RemoveWizard();

  WizardType wizardType = WizardType::Teleporting;
  std::vector<Vec2> positions;  // one for each point of health, relative to the stage; the first is the start
  double minShootDelay = 2.5, maxShootDelay = 3.5;
  LobAim launch;
  std::vector<TemplateName> enemiesForSpawning;
  std::vector<int> spawnedEnemiesHitProbabilities;
  Ref<ParticleSystem> shootFX, teleportFX, despawnFX;

  bool isWounded = false;
  std::vector<Ref<EnemyController>> spawnedEnemies;  // don't have to die for the stage to be cleared
};

}  // namespace quill

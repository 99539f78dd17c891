// A beet soldier, which dies at the first hit. It idles or sleeps until it is alerted. When the floor
// gives way, it struggles for balance, jumps or falls.
#pragma once

#include "game/play/enemies/limbed_enemy.h"
#include "game/play/enemies/roles.h"

namespace quill {

NAMED_ENUM(SoldierIdle, Sleeping, Looking, Stretching, Flailing, Yawing, Standing, Talking)

class Soldier : public LimbedEnemy, public IPlatformEnemy {
 public:
  static void Describe(Type<Soldier>& type);

  void OnChildCollision(const Contact& contact) override;

  void Respawn();  // for soldiers spawned during a fight: drops in and attacks

  bool IsOffBalance() const override;
  void FreeFall() override;
  void LooseFooting() override;
  void Jump() override;

 protected:
  void Init() override;
  void EnemyUpdate() override;
  void Alert() override;
  void OnAlert() override;
  // The attack. Runs from the alert until the soldier dies, celebrates or loses its balance.
  virtual Routine Attack() = 0;
  virtual void Interrupt();  // stops the attack
  void Celebrate() override;
  void Burn() override;
  void PlayDeath(const DamageArgs& hit) override;
  virtual void DropWeapons() {}  // called at its death

  void Alerted();  // called by the clip: starts the attack

 private:
  void PlaceBlockToLeanOn();

  // Called by the jump clip: the limbs collide with nothing until the soldier is clear of the structure.
  void IgnoreCollision() { SetLimbsSolid(false); }
  void StopIgnoreCollision() { SetLimbsSolid(true); }
  void Launch();

  void SetLimbsSolid(bool solid);
  void Scream();

  RoutineHandle attack;
  SoldierIdle idleType = SoldierIdle::Standing;
  SoundName alertSound = "Enemy_Alert"_sound;
  SoundName fallSound = "Enemy_Falling"_sound;
  SoundName deathSound = "Enemy_Death"_sound;
  double balanceTimer = 0;  // seconds spent struggling for balance
  bool freeFallSound = false;
};

}  // namespace quill

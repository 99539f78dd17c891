// A beet soldier: one hit kills him. He idles or sleeps until he notices the player. He stands on a holder;
// when his floor goes, he struggles, jumps or falls.
#pragma once

#include "game/play/enemies/limbed_enemy.h"
#include "game/play/enemies/roles.h"

namespace quill {

NAMED_ENUM(SoldierIdle, Sleeping, Looking, Stretching, Flailing, Yawing, Standing, Talking)

class Soldier : public LimbedEnemy, public IPlatformEnemy {
 public:
  static void Describe(Type<Soldier>& type);

  void OnChildCollision(const Contact& contact) override;

  void Respawn();  // made in the middle of a fight, he drops in and attacks

  bool IsOffBalance() const override;
  void FreeFall() override;
  void LooseFooting() override;
  void Jump() override;

 protected:
  void Init() override;
  void EnemyUpdate() override;
  void Alert() override;
  void OnAlert() override;
  // What he does once he is awake, until he dies, rejoices or loses his balance.
  virtual Routine Attack() = 0;
  virtual void Interrupt();  // whatever he was doing
  void Celebrate() override;
  void Burn() override;
  void DieOf(const DamageArgs& hit) override;
  virtual void DropWeapons() {}  // at his death

  void Alerted();  // called by the clip: he attacks

 private:
  void PlaceWoodBlock();

  // Called by the clip of the leap: his limbs meet nothing until he is clear of his stand.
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
  double balanceTimer = 0;  // seconds that he has struggled
  bool freeFallSound = false;
};

}  // namespace quill

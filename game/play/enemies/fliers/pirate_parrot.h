// The pirates' parrot. It flies about with a bomb, and some time after the alert dives at the player with it.
// Some have none, and just fly about.
#pragma once

#include "game/play/enemies/fliers/winged_enemy.h"

namespace quill {

class ParrotBomb;

NAMED_ENUM(EyeType, Default, Idle, BatMinion, ParrotKamikadze, ParrotIdle)

class PirateParrot final : public WingedEnemy {
 public:
  static void Describe(Type<PirateParrot>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;

 protected:
  void Init() override;
  void OnAlert() override;
  void Arrive() override;
  void DieOf(const DamageArgs& hit) override;

 private:
  std::optional<Airway> WayToPlayer() const;  // nothing while he is behind rock or walls
  void ShootKamikadze(const Airway& way);
  void Burst();
  void DieAtLast() { Die({}); }

  EyeType eyeType = EyeType::ParrotKamikadze;
  double attackAfterSeconds = 8;   // from the alert on
  double kamikazeFlyDuration = 2;  // seconds
  Ref<ParrotBomb> bomb;
  double diveFrom = 0;  // game time
  bool isBursting = false;
};

}  // namespace quill

// The pirates' parrot. It flies about with a bomb, and some time after the alert it dives at the postman with
// it. Some parrots have no bomb and only fly about.
#pragma once

#include "game/play/enemies/fliers/winged_enemy.h"

namespace quill {

class ParrotBomb;

NAMED_ENUM(EyeType, Default, Idle, BatMinion, ParrotKamikadze, ParrotIdle)

class PirateParrot final : public WingedEnemy {
 public:
  static void Describe(Type<PirateParrot>& type);

  HitResult DamageEnemy(const DamageArgs& hit) override;

 protected:
  void Init() override;
  void OnAlert() override;
  void Arrive() override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  std::optional<FlightPath> PathToPlayer() const;  // empty while obstacles protect the postman
  void ShootKamikadze(const FlightPath& path);
  void Burst();
  void DieNow() { Die({}); }

  EyeType eyeType = EyeType::ParrotKamikadze;
  double attackAfterSeconds = 8;   // since the alert
  double kamikazeFlyDuration = 2;  // seconds
  Ref<ParrotBomb> bomb;
  double earliestDive = 0;  // game time
  bool isExploding = false;
};

}  // namespace quill

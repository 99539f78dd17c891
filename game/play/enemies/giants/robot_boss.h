// The walking coffee pot, with a chopping board as its shield. When it dies, it boils over and explodes.
#pragma once

#include "game/play/enemies/giants/guarded_giant.h"

namespace quill {

class ParticleSystem;

class RobotBoss final : public GuardedGiant {
 public:
  static void Describe(Type<RobotBoss>& type);

  void GetPoisoned() override {}

 protected:
  void EnemyUpdate() override;
  void OnAlert() override;
  void Hurt(const DamageArgs& hit) override;
  Parts Bones() override { return {}; }
  void PlayDeath(const DamageArgs& hit) override;

 private:
  Routine PlayElectricity();  // sparks until it explodes; each hit adds another routine
  void Explode();

  std::vector<Ref<ParticleSystem>> electricity;
  Ref<ParticleSystem> smoke, explosion;
};

}  // namespace quill

// The coffee pot that walks, behind a chopping board. When it has borne enough, it runs down, boils over and
// bursts.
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
  void DieOf(const DamageArgs& hit) override;

 private:
  Routine PlayElectricity();  // until it bursts; each hit adds more
  void Explode();

  std::vector<Ref<ParticleSystem>> electricity;
  Ref<ParticleSystem> smoke, explosion;
};

}  // namespace quill

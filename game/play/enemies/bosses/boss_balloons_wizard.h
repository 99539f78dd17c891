// The balloons wizard. He stands on one of his clouds, pops when he is hit, and is blown up again on another.
// For some seconds he sends light bubbles, then dark ones, and so on.
#pragma once

#include "game/play/enemies/bosses/ranged_boss.h"

namespace quill {

class BossBalloonsWizard final : public RangedBoss {
 public:
  static void Describe(Type<BossBalloonsWizard>& type);

 protected:
  Routine BossLogic() override;
  void Hurt(const DamageArgs& hit) override;
  void DieOf(const DamageArgs& hit) override;

 private:
  Routine Mode(double duration, std::string_view attack);
  void DisappearClouds();

  // --- Called by the clips
  void Teleport();
  void Light() { projectile = lightProjectile; }
  void Dark() { projectile = darkProjectile; }
  void AppearSound() { PlaySound("AirWizardSpawn"_sound); }
  void ShotSound() { PlaySound("AirWizardShooting"_sound); }

  TemplateName lightProjectile, darkProjectile;
  double lightDuration = 10, darkDuration = 10;  // seconds
  Ref<SceneObject> clouds, currentCloud;
};

}  // namespace quill

// The balloon wizard. It stands on one of its clouds, pops when it is hit, and inflates again on another
// cloud. For some seconds it fires light yellow bubbles, then dark purple ones, and so on.
#pragma once

#include "game/play/enemies/bosses/ranged_boss.h"

namespace quill {

class BossBalloonsWizard final : public RangedBoss {
 public:
  static void Describe(Type<BossBalloonsWizard>& type);

 protected:
  Routine BossLogic() override;
  void Hurt(const DamageArgs& hit) override;
  void PlayDeath(const DamageArgs& hit) override;
  bool IsPartOfBody(const SceneObject& child) const override;  // false for its clouds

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
  double lightDuration = 10, darkDuration = 10;  // seconds with light bubbles, and with dark ones
  Ref<SceneObject> clouds, currentCloud;
};

}  // namespace quill

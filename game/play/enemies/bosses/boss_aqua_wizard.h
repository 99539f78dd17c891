// The water wizard in its tub. A bubble shield protects it. When the shield has burst, the wizard casts a new
// one before its next shot, and releases small bubbles that block shots in the air.
#pragma once

#include "game/play/enemies/bosses/ranged_boss.h"

namespace quill {

class BubbleShield;

class BossAquaWizard final : public RangedBoss {
 public:
  static void Describe(Type<BossAquaWizard>& type);

  bool HasActiveShield() const;

  HitResult DamageEnemy(const DamageArgs& hit) override;

 protected:
  void Init() override;
  Routine BossLogic() override;
  void Hurt(const DamageArgs& hit) override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  Routine ReactivateShield();
  void SendBubble();

  // --- Called by the clips
  void CastShield();
  void ShotSound() { PlaySound("AquaWizardShoot"_sound); }

  TemplateName bubblePrefab;
  Ref<SceneObject> bubblesSpawnArea, bubblesMoveArea;  // the size of each area is its object's scale
  double bubbleMoveZoneSize = 5;
  Ref<BubbleShield> shield;
  double nextShot = 0;    // in game time
  bool hasRisen = false;  // its entrance is over and the first shield is up
};

}  // namespace quill

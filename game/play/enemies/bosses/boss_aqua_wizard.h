// The wizard in his tub. Nothing reaches him through his bubble; when it has burst, he blows a new one before
// he shoots, and small ones that catch shots in the air.
#pragma once

#include "game/play/enemies/bosses/ranged_boss.h"

namespace quill {

class BubbleShield;

class BossAquaWizard final : public RangedBoss {
 public:
  static void Describe(Type<BossAquaWizard>& type);

  bool HasActiveShield() const;

  HitAnswer DamageEnemy(const DamageArgs& hit) override;

 protected:
  void Init() override;
  Routine BossLogic() override;
  void DieOf(const DamageArgs& hit) override;

 private:
  Routine ReactivateShield();
  void SendBubble();

  // --- Called by the clips
  void CastShield();
  void ShotSound() { PlaySound("AquaWizardShoot"_sound); }

  TemplateName bubblePrefab;
  Ref<SceneObject> bubblesSpawnArea, bubblesMoveArea;  // as large as their scales
  double bubbleMoveZoneSize = 5;
  Ref<BubbleShield> shield;
  bool hasRisen = false;  // and has had his first bubble
};

}  // namespace quill

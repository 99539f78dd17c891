// The shark, a costume with two in it. It trudges up, spits some tins, then stamps, and three geysers rise
// between it and the player. A hit may make it stamp at once.
#pragma once

#include "game/play/enemies/bosses/ranged_boss.h"

namespace quill {

class Geyser;

class BossShark final : public RangedBoss {
 public:
  static void Describe(Type<BossShark>& type);

 protected:
  void Init() override;
  Routine BossLogic() override;
  void Hurt(const DamageArgs& hit) override;
  void Collapse() override;

 private:
  void Stomp();
  void DisableGeysers();

  // Called by its clips.
  void WalkSound() { PlaySound("Giant_Stomp"_sound); }
  void PrepareShoot() { PlaySound("SharkBossPrepareShoot"_sound); }
  void EnableGeysers();

  Ref<SceneObject> stayPosition;
  double walkSpeed = 3;                                   // units a second
  double geysersDurationMin = 2, geysersDurationMax = 4;  // seconds
  Ref<Geyser> lowGeyser, lowGeyser2, highGeyser;
  TemplateName stuffing;  // bursts out of it in the end

  int shotsLeft = 0;
  bool hasArrived = false;
  bool geysersEnabled = false;  // or about to be
};

}  // namespace quill

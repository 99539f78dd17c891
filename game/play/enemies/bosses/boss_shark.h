// The shark, a costume with two beets inside. It walks closer, spits some tins, then stomps, and three
// geysers rise between it and the postman. A hit may make it stomp early.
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
  double walkSpeed = 3;                                   // units per second
  double geysersDurationMin = 2, geysersDurationMax = 4;  // seconds
  Ref<Geyser> lowGeyser, lowGeyser2, highGeyser;
  TemplateName stuffing;  // effect when the costume bursts

  int shotsLeft = 0;
  bool hasArrived = false;
  bool geysersEnabled = false;  // set as soon as it starts to stomp
};

}  // namespace quill

// A spiked head that shoots out on a pole and returns. It is blown away once the ground or ceiling that holds
// it is gone.
#pragma once

#include "game/play/devices/traps/striking_trap.h"
#include "game/play/structures/footing.h"

namespace quill {

class BoxCollider;
class SpriteRenderer;

class SpikedTrap final : public StrikingTrap {
 public:
  static void Describe(Type<SpikedTrap>& type);

  double pushDistance = 6;

  void ActivateDevice() override;
  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;

 private:
  void StretchTo(double length);

  Ref<SceneObject> trapTr;              // the head
  Ref<SpriteRenderer> log;              // the pole, which grows
  Ref<BoxCollider> protectionCollider;  // covers the pole
  Footing footing;
  bool isCurrentlyActive = false;
};

}  // namespace quill

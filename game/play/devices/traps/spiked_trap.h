// A spiked head that shoots out on its pole, and back. It flies off once its ground or ceiling is gone.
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
  Ref<SpriteRenderer> log;              // what the pole grows by
  Ref<BoxCollider> protectionCollider;  // from the head down
  Footing footing;
  bool isCurrentlyActive = false;
};

}  // namespace quill

// A spiked head that shoots out on its pole, and back.
#pragma once

#include "game/play/devices/traps/striking_trap.h"

namespace quill {

class BoxCollider;
class SpriteRenderer;

class SpikedTrap final : public StrikingTrap {
 public:
  static void Describe(Type<SpikedTrap>& type);

  double pushDistance = 6;

  void ActivateDevice() override;
  void OnContact(const Contact& contact) override;

 private:
  void StretchTo(double length);

  Ref<SceneObject> trapTr;              // the head
  Ref<SpriteRenderer> log;              // what the pole grows by
  Ref<BoxCollider> protectionCollider;  // from the head down
  bool isCurrentlyActive = false;
};

}  // namespace quill

// A flying bone: tumbles, rattles on impact, and fades after a while.
#pragma once

#include "game/play/shots/physical_projectile.h"

namespace quill {

class BoneProjectile final : public PhysicalProjectile {
 public:
  void OnStart() override;
  void OnContact(const Contact& contact) override;

 private:
  Routine Disappear();

  double quietUntil = 0;  // game time
};

}  // namespace quill

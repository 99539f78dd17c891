// The bat. It attacks like a flying eye, but plays a death clip before it falls.
#pragma once

#include "game/play/enemies/fliers/flying_eye.h"

namespace quill {

class BatMinion : public FlyingEye {
 public:
  static void Describe(Type<BatMinion>& type);

 protected:
  void FallOrVanish() override;

 private:
  void DisableAnimator() { FlyingEye::FallOrVanish(); }  // called by the clip: the bat falls
};

}  // namespace quill

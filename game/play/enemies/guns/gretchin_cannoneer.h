// The cannoneer. It cranks its cannon up or down, pulls the lever and waits for the cannon to cool.
#pragma once

#include "game/play/enemies/guns/aiming_crew.h"

namespace quill {

class GretchinCannoneer final : public AimingCrew {
 public:
  static void Describe(Type<GretchinCannoneer>& type);

 protected:
  Routine Attack() override;

 private:
  // --- Called by the clips
  void PullLever();
  void FireProjectile();

  double waitAfterShot = 2.5;
  bool isInitial = true;  // true until it first aims, which takes twice as long as later
};

}  // namespace quill

// The cannoneer. Awake, he cranks his cannon up and down, pulls the lever and waits for it to cool.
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
  bool isInitial = true;  // his first aim in life takes twice as long
};

}  // namespace quill

// The mortar gunner. It loads, raises the barrel, fires, and lowers the barrel again.
#pragma once

#include "game/play/enemies/guns/aiming_crew.h"

namespace quill {

class MortarController final : public AimingCrew {
 public:
  static void Describe(Type<MortarController>& type);

 protected:
  Routine Attack() override;

 private:
  void EndRecharge();  // called by the clip

  double shootFrequency = 2;  // seconds of rest
};

}  // namespace quill

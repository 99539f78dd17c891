// The drunk pirate. It throws empty bottles in high arcs, all with the same chance to hit. Pirates of the
// type `IdleOnly` only drink.
#pragma once

#include "game/play/enemies/soldiers/thrower.h"

namespace quill {

NAMED_ENUM(PirateType, Default, IdleOnly)

class DrunkPirate final : public Thrower {
 public:
  static void Describe(Type<DrunkPirate>& type);

 protected:
  Routine Attack() override;
  void Swing() override { SetPose("throwBottle"); }

 private:
  // --- Called by the clips
  void ThrowBottle();
  void DrinkSound() { PlaySound("DrinkGulp"_sound); }

  PirateType pirateType = PirateType::Default;
};

}  // namespace quill

// The gunner at the airship's upper gun. It has no attack of its own; `BossAirShip` fires the gun.
#pragma once

#include "game/play/enemies/soldier.h"

namespace quill {

class BossAirShipDummyCannoneer final : public Soldier {
 public:
  bool IsAtGun() const;

 protected:
  Routine Attack() override { co_return; }
};

}  // namespace quill

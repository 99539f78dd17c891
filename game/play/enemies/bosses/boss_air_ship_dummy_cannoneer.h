// Who serves the airship's upper gun. He does nothing else, and there are more where he came from.
#pragma once

#include "game/play/enemies/soldier.h"

namespace quill {

class BossAirShipDummyCannoneer final : public Soldier {
 public:
  bool IsAtHisGun() const;

 protected:
  Routine Attack() override { co_return; }
};

}  // namespace quill

// Who serves the airship's upper gun. He does nothing else, and there are more where he came from.
#pragma once

#include "game/play/enemies/troop.h"

namespace quill {

class BossAirShipDummyCannoneer final : public Troop {
 public:
  static void Describe(Type<BossAirShipDummyCannoneer>& type) { type.Inherit<Troop>(); }

  bool IsAtHisGun() const;

 protected:
  void Attack() override {}
  void DropWeapons() override {}
};

}  // namespace quill

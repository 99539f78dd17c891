// The minigun's bullet, drawn as a loose tooth: explodes on impact, but sinks into jellies.
#pragma once

#include "game/play/shots/rockets/basic_rocket_controller.h"

namespace quill {

class MinigunBullet final : public BasicRocketController {
 protected:
  bool TrySinkInto(const Collider& touched) override;
};

}  // namespace quill

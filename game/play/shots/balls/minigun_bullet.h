// A loose tooth: one of many that burst where they hit. Jellies keep it.
#pragma once

#include "game/play/shots/rockets/basic_rocket_controller.h"

namespace quill {

class MinigunBullet final : public BasicRocketController {
 protected:
  bool SinksInto(const Collider& touched) override;
};

}  // namespace quill

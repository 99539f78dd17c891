// The parrot that nobody has given a bomb. It swoops at the player, spits, and is back where it was.
#pragma once

#include "game/play/enemies/fliers/bat_minion.h"

namespace quill {

class Parrot final : public BatMinion {
 protected:
  void Attack() override;
};

}  // namespace quill

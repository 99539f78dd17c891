// The parrot without a bomb. It swoops at the postman, spits, and returns to where it was.
#pragma once

#include "game/play/enemies/fliers/bat_minion.h"

namespace quill {

class Parrot final : public BatMinion {
 protected:
  void Attack() override;
};

}  // namespace quill

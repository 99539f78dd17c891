// A barrel of black powder: a hard knock or a spark lights it, and it goes off a moment later.
#pragma once

#include "engine/object/component.h"

namespace quill {

class ExplosiveBarrel final : public Component {};

}  // namespace quill

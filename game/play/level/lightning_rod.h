// Marks the point where lightning hits an enemy. Without this component below it, lightning hits the enemy's
// middle.
#pragma once

#include "engine/object/component.h"

namespace quill {

class LightningRod final : public Component {};

}  // namespace quill

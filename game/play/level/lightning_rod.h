// Marks the point where lightning strikes an enemy. Enemies without such a child object are struck in the
// middle.
#pragma once

#include "engine/object/component.h"

namespace quill {

class LightningRod final : public Component {};

}  // namespace quill

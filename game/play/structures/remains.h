// Marks the remains of a broken piece: connected fragments that move as one body. They have no parent, but
// count as part of the level.
#pragma once

#include "engine/object/component.h"

namespace quill {

class Remains final : public Component {};

// False for single fragments, shots and effects.
bool IsPartOfLevel(const SceneObject& thing);

}  // namespace quill

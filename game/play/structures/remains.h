// What is left of a piece that broke: fragments that still hang together, and fall and strike as one. It
// stands on its own, but counts as part of the level.
#pragma once

#include "engine/object/component.h"

namespace quill {

class Remains final : public Component {};

// Single fragments, shots and effects are not.
bool IsPartOfLevel(const SceneObject& thing);

}  // namespace quill

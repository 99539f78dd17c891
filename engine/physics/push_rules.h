// Who pushes whom: what layers, ignored pairs, living limbs and walkers make of two colliders that meet.
#pragma once

#include <box2d/box2d.h>

namespace quill::PushRules {

// Decides for the whole world which pairs may touch.
void Apply(b2World& world);
// Decides, before each step in which two touch, whether they push. The touch is told either way.
void Settle(b2Contact& contact);

}  // namespace quill::PushRules

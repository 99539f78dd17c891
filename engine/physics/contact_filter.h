// Decides which colliders push each other when they meet, by their layers and ignored pairs. Special rules
// apply to animated limbs and walking characters.
#pragma once

#include <box2d/box2d.h>

namespace quill::ContactFilter {

// Installs the filter that decides which pairs may touch at all.
void Install(b2World& world);
// Called before each step for every touching pair: disables the contact if the two shouldn't push each other.
// Contact callbacks are sent either way.
void DisableIfNoPush(b2Contact& contact);

}  // namespace quill::ContactFilter

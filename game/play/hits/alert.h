// Wakes the enemies of the stage: something of theirs was hit. Silent while the player is dead or the view
// moves between stages.
#pragma once

#include "engine/data/vec2.h"

namespace quill {

void AlertEnemies();
void AlertEnemies(Vec2 place);  // unless that lies behind, where shots of the last stage still come down

}  // namespace quill

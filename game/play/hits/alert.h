// Wakes the enemies of the current stage after something near them was hit. Does nothing while the postman is
// dead or the camera moves between stages.
#pragma once

#include "engine/data/vec2.h"

namespace quill {

void AlertEnemies();
// Does nothing if `place` is left of the view, where shots from the previous stage still land.
void AlertEnemies(Vec2 place);

}  // namespace quill

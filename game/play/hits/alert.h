// Wakes the enemies of the current stage after something near them was hit. Does nothing while the postman is
// dead or the camera moves between stages.
#pragma once

#include "engine/data/vec2.h"

namespace quill {

void AlertEnemies();
void AlertEnemies(Vec2 place);  // ignored left of the view, where shots from the last stage still land

}  // namespace quill

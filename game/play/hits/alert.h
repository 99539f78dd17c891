// Wakes the enemies of the stage: something of theirs was hit. Silent while the player is dead or the view
// moves between stages.
#pragma once

namespace quill {

void AlertEnemies();

}  // namespace quill

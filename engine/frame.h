// One frame of the game, from the touches to the picture.
#pragma once

namespace quill {

void RunFrame(double realSeconds);

// What the last frame cost, without drawing.
double LastFrameMilliseconds();

}  // namespace quill

// Runs one frame of the game, from input to drawing.
#pragma once

namespace quill {

void RunFrame(double realSeconds);

// Duration of the last frame, without drawing.
double LastFrameMilliseconds();

}  // namespace quill

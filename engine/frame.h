// One frame of the game, from the touches to the picture.
#pragma once

namespace quill {

void RunFrame(double realSeconds);

}  // namespace quill

// Draws the scene as all its cameras see it.
#pragma once

namespace quill {

void DrawFrame();

// How the last frame was drawn.
struct DrawStatistics {
  int renderers = 0;
  int batches = 0;
  double milliseconds = 0;  // preparing alone, without the graphics driver
};
const DrawStatistics& LastDraw();

}  // namespace quill

// Draws the scene as its cameras see it.
#pragma once

namespace quill {

class Camera;
class Texture;

void DrawFrame();  // and shows it

// The same without showing it yet.
void DrawScene();
// What one camera sees, on the screen where no texture is given.
void Film(const Camera& camera, const Texture* target);

// How the last frame was drawn.
struct DrawStatistics {
  int batches = 0;
  int triangles = 0;
  double milliseconds = 0;  // of preparing it, without the graphics driver
};
const DrawStatistics& LastDraw();

}  // namespace quill

// Draws the scene through its cameras.
#pragma once

namespace quill {

class Camera;
class DrawList;

void DrawFrame();  // renders a frame and shows it

// Renders a frame without showing it.
void DrawScene();
// Lists what a camera sees, without rendering it; needs no window.
const DrawList& BuildDrawList(const Camera& camera, double aspect);

}  // namespace quill

// Draws the scene as its cameras see it.
#pragma once

namespace quill {

class Camera;
class DrawList;

void DrawFrame();  // and shows it

// The same without showing it yet.
void DrawScene();
// What a camera sees, ready to be painted; needs no window.
const DrawList& Collect(const Camera& camera, double aspect);

}  // namespace quill

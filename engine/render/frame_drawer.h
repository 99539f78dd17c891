// Draws the scene as its cameras see it.
#pragma once

namespace quill {

class Camera;
class DrawList;
class Texture;

void DrawFrame();  // and shows it

// The same without showing it yet.
void DrawScene();
// What a camera sees, ready to be painted; needs no window.
const DrawList& Collect(const Camera& camera, double aspect);
// The same, painted on the texture or the screen.
void Film(const Camera& camera, const Texture* target);

}  // namespace quill

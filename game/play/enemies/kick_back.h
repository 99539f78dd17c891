// A gun, or all that carries it, jumps back from its shot and returns.
#pragma once

namespace quill {

class SceneObject;

// Along its parent's x axis; the times are in seconds.
void KickBack(SceneObject& gun, double distance, double backTime, double forthTime);

}  // namespace quill

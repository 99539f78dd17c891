// Recoil: moves a gun, or the object that carries it, back after a shot and returns it to its place.
#pragma once

namespace quill {

class SceneObject;

// Moves along the parent's x axis. Times are in seconds.
void KickBack(SceneObject& gun, double distance, double backTime, double forthTime);

}  // namespace quill

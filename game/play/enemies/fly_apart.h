// A machine's end: every part with a body flies off, hidden pieces come to light, and the rest is gone.
#pragma once

namespace quill {

class SceneObject;

void FlyApart(SceneObject& machine);

}  // namespace quill

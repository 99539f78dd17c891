// Blows up a machine: every part with a body flies off, including hidden pieces, and the rest disappears.
#pragma once

namespace quill {

class SceneObject;

void FlyApart(SceneObject& machine);

}  // namespace quill

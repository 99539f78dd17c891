// The physics step, and the places at which things are drawn between two steps.
#pragma once

#include "engine/data/affine.h"
#include "engine/data/vec2.h"

namespace quill {

class Body;
class SceneObject;

namespace Physics {

inline constexpr Vec2 gravity{0, -9.81};

// One step of Time::physicsStep: takes over what was moved, solves, then delivers contacts and triggers.
void Step();

// Where an object is seen `share` (0 to 1) of the way from the last step but one to the last. Whatever the
// solver does not carry is seen where it is.
Affine DrawnPlace(const SceneObject& object, double share);

// Until something wakes it.
void Sleep(Body& body);

// Between two scenes: a solver that has seen nothing yet. What it keeps of earlier scenes would decide in
// which order it works, and with that how a level goes. It stays where something in it has outlived its
// scene.
void BeginAnew();

// Drops the whole physics world; for tests and the end, after World::Reset.
void Reset();

}  // namespace Physics
}  // namespace quill

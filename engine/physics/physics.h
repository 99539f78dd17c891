// The physics step, and interpolated positions for drawing between two steps.
#pragma once

#include "engine/data/affine.h"
#include "engine/data/vec2.h"

namespace quill {

class Body;
class SceneObject;

namespace Physics {

inline constexpr Vec2 gravity{0, -9.81};

// Runs one step of `Time::physicsStep` seconds: applies what the game has moved, solves, then calls the
// contact and trigger callbacks.
void Step();

// The object's transform for drawing, interpolated between the last two steps by `share` (0 to 1). An object
// that the solver doesn't move is drawn where it is.
Affine InterpolatedTransform(const SceneObject& object, double share);

// Puts the body to sleep until something wakes it.
void Sleep(Body& body);

// Resets the solver between two scenes. Leftover state would change the order in which it works, and so the
// course of a level. Does nothing if an object with a body or collider outlived its scene.
void ResetBetweenScenes();

// Drops the whole physics world. For tests and shutdown, after `World::Reset`.
void Reset();

}  // namespace Physics
}  // namespace quill

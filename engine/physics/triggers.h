// Finds what triggers overlap. This needs its own pass because the solver only reports pairs with a dynamic
// body, while triggers must also detect static structures.
#pragma once

namespace quill {

class Collider;

namespace Triggers {

void Add(Collider& trigger);     // also called after a rebuild; known overlaps are kept
void Remove(Collider& trigger);  // its exit callbacks follow after the next step
void FindOverlaps();
void Deliver();
void Reset();

}  // namespace Triggers
}  // namespace quill

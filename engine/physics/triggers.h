// Finds the colliders that overlap each trigger. The solver's contacts aren't enough for this: they always
// include a dynamic body, while triggers must also detect static structures.
#pragma once

namespace quill {

class Collider;

namespace Triggers {

void Add(Collider& trigger);     // also called when a trigger's shapes were rebuilt; keeps its overlaps
void Remove(Collider& trigger);  // its exit callbacks follow after the next step
void FindOverlaps();
void Deliver();
void Reset();

}  // namespace Triggers
}  // namespace quill

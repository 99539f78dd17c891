// Triggers have an overlap pass of their own: the solver reports no pair without a dynamic body, and areas
// must reach still structures, too.
#pragma once

namespace quill {

class Collider;

namespace Triggers {

void Add(Collider& trigger);     // again after a rebuild: what it overlaps stays known
void Remove(Collider& trigger);  // its exits are reported after the next step
void FindOverlaps();
void Deliver();
void Reset();

}  // namespace Triggers
}  // namespace quill

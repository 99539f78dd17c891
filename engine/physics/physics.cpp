#include "engine/physics/physics.h"

#include "engine/object/scene_object.h"
#include "engine/physics/solver.h"

namespace quill::Physics {

void Step() { Solver::Step(); }
void Sleep(Body& body) { Solver::Sleep(body); }
void ResetBetweenScenes() {
  if (Solver::IsEmpty()) Solver::Reset();
}
void Reset() { Solver::Reset(); }

Affine InterpolatedTransform(const SceneObject& object, double share) {
  for (const SceneObject* each = &object; each; each = each->Parent()) {
    const Body* body = Solver::TrackedBody(each->TrackingId());
    if (!body || !body->IsMovedBySolver()) continue;  // such an object follows its parent
    if (!body->IsInterpolated()) break;
    const Pose &from = body->PreviousPose(), &to = body->CurrentPose();
    const double turned = SignedAngle(to.angle - from.angle);  // 330 and -30 are the same angle
    // The center of mass moves in a straight line. The object's origin may be far away and swing around it.
    const Vec2 middle = body->SolvedMassCenter(),
               before = from.position + (middle - to.position).Rotated(-turned);
    const Affine back = Affine::From(Lerp(before, middle, share), turned * (share - 1), {1, 1});
    const Affine& world = object.World();
    return back * Affine{world.xAxis, world.yAxis, world.origin - middle};
  }
  return object.World();
}

}  // namespace quill::Physics

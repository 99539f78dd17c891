// State shared by the solver_*.cpp files.
#pragma once

#include <memory>
#include <vector>

#include "engine/physics/solver.h"

namespace quill {

// An object with a body or colliders. The solver is notified when it moves.
struct TrackedObject {
  SceneObject* object = nullptr;
  Body* body = nullptr;
  std::vector<Collider*> colliders;
};

struct SolverState {
  std::unique_ptr<b2World> world;
  b2Body* ground = nullptr;  // static body for joints that connect to the world
  std::vector<TrackedObject> trackedObjects;
  std::vector<int> freeTrackingIds;
  std::vector<Body*> simulatedBodies;
  std::vector<Collider*> unbuiltColliders;
  std::vector<Body*> massChanged;
  std::vector<Body*> movedLimbs;  // bodies with SolverRole::Posed that moved since the last step
  std::vector<Body*> platforms;
  std::vector<Joint*> idleJoints;  // waiting for a body
  bool mustRetryIdleJoints = false;
  bool hasForcesToClear = false;
  double fastest = 0;  // highest speed of any body
  int stepCount = 0;
  int lastNumber = 0;  // of the newest collider

  int FindOrCreateTrackingId(SceneObject& object);
  void ReleaseTrackingId(SceneObject& object);
  // Makes the library look for new contact pairs at the start of the next step instead of at its end.
  void RequestContactSearch() { ground->SetTransform(b2Vec2_zero, 0); }
};

}  // namespace quill

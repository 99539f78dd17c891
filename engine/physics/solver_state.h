// What the files of the solver share.
#pragma once

#include <memory>
#include <vector>

#include "engine/physics/solver.h"

namespace quill {

// An object that carries a body or colliders, to be told when it is moved.
struct Followed {
  SceneObject* object = nullptr;
  Body* body = nullptr;
  std::vector<Collider*> colliders;
};

struct SolverState {
  std::unique_ptr<b2World> world;
  b2Body* ground = nullptr;  // what joints without a body hold on to
  std::vector<Followed> followed;
  std::vector<int> freeFollowed;
  std::vector<Body*> movers;       // every body in the world
  std::vector<Collider*> pending;  // to be built
  std::vector<Body*> massChanged;
  std::vector<Body*> posed;  // moved since the last step
  std::vector<Body*> decks;
  std::vector<Joint*> idleJoints;  // lack a body
  bool jointsMayHold = false;      // now that something has changed
  bool forcesActed = false;
  double fastest = 0;  // speed of any body
  int stepCount = 0;
  int lastNumber = 0;  // given to a collider

  int FollowerFor(SceneObject& object);
  void ReleaseFollower(SceneObject& object);
  // New pairs are looked for in the coming step, instead of at its end.
  void LookForPairs() { ground->SetTransform(b2Vec2_zero, 0); }
};

}  // namespace quill

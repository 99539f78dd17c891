// A board that hangs on balloons by joints; each has a rope that shows it. Who rides on it weighs nothing,
// and dies of the tilt when a balloon pops or a rope tears, or of the fall when all are gone at once.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"

namespace quill {

class Rope;

class AirBalloonPlatform final : public Component {
 public:
  static void Describe(Type<AirBalloonPlatform>& type);

  std::vector<Ref<Rope>> ropes;  // in the order of the joints

  void OnCreate() override;
  void OnPhysicsStep() override;

 private:
  std::vector<DistanceJoint*> joints;
  std::vector<Ref<Body>> riders;
};

}  // namespace quill

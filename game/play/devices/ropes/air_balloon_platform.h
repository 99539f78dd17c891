// A board that hangs from balloons by joints; the ropes are only drawn. Enemies on it are kinematic, so that
// they don't weigh it down. They die when it tilts, or fall once the last joint is gone.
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

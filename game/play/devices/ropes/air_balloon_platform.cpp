#include "game/play/devices/ropes/air_balloon_platform.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/physics/joint.h"
#include "game/play/devices/ropes/air_balloon.h"
#include "game/play/structures/rope.h"

namespace quill {

COMPONENT(AirBalloonPlatform);

void AirBalloonPlatform::Describe(Type<AirBalloonPlatform>& type) {
  type.AddFields<&AirBalloonPlatform::ropes>();
}

void AirBalloonPlatform::OnCreate() {
  const Body& board = *Get<Body>();
  joints = Object().GetAll<DistanceJoint>();
  for (DistanceJoint* each : joints)
    each->ConnectedBody()->Get<AirBalloon>()->carried = board.Mass() / static_cast<double>(joints.size());
  for (std::size_t i = 0; i < ropes.size(); ++i)
    ropes[i]->torn.Add(this, [joint = joints.at(i)] { joint->SetEnabled(false); });
  for (Body* rider : Object().GetAllInChildren<Body>(true))
    if (rider != &board && rider->Kind() == BodyType::Dynamic) {
      rider->SetKind(BodyType::Kinematic);
      riders.push_back(rider);
    }
}

void AirBalloonPlatform::OnPhysicsStep() {
  const auto holds = [](const DistanceJoint* each) { return each->Enabled() && each->ConnectedBody(); };
  if (riders.empty() || std::ranges::any_of(joints, holds)) return;
  for (const Ref<Body>& each : riders)
    if (each) each->SetKind(BodyType::Dynamic);
  riders.clear();
}

}  // namespace quill

#include "game/play/devices/ropes/air_balloon_platform.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "game/play/devices/ropes/air_balloon.h"
#include "game/play/structures/rope.h"

namespace quill {

COMPONENT(AirBalloonPlatform);

void AirBalloonPlatform::Describe(Type<AirBalloonPlatform>& type) {
  type.Fields<&AirBalloonPlatform::ropes>();
}

void AirBalloonPlatform::OnCreate() {
  const Body& board = *Get<Body>();
  const auto joints = Object().GetAll<DistanceJoint>();
  for (DistanceJoint* each : joints)
    each->ConnectedBody()->Get<AirBalloon>()->carried = board.Mass() / static_cast<double>(joints.size());
  for (std::size_t i = 0; i < ropes.size(); ++i)
    ropes[i]->torn.Add(this, [joint = joints.at(i)] { joint->SetEnabled(false); });
  for (Body* rider : Object().GetAllInChildren<Body>(true))
    if (rider != &board) rider->SetKind(BodyType::Kinematic);
}

}  // namespace quill

#include "game/play/structures/connected_destructibles.h"

#include "engine/physics/joint.h"
#include "game/play/level/level_events.h"

namespace quill {

COMPONENT(ConnectedDestructibles);

void ConnectedDestructibles::OnStart() {
  LevelEvents::stagePassed.Add(this, &ConnectedDestructibles::RemoveJoints);
}

void ConnectedDestructibles::RemoveJoints() {
  if (!Object().ActiveInHierarchy()) return;
  for (FixedJoint* each : Object().GetAllInChildren<FixedJoint>(true)) each->SetEnabled(false);
}

}  // namespace quill

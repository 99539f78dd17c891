#include "game/play/structures/connected_destructibles.h"

#include "engine/physics/joint.h"
#include "game/play/level/level_events.h"

namespace quill {

COMPONENT(ConnectedDestructibles);

void ConnectedDestructibles::OnStart() {
  for (FixedJoint* each : Object().GetAllInChildren<FixedJoint>(true)) joints.push_back(each);
  LevelEvents::stagePassed.Add(this, &ConnectedDestructibles::RemoveJoints);
}

void ConnectedDestructibles::ListenProjectile(Event<>& projectileDisabled) {
  projectileDisabled.Add(this, &ConnectedDestructibles::RemoveJoints);
}

void ConnectedDestructibles::RemoveJoints() {
  if (!Object().ActiveInHierarchy()) return;
  for (const Ref<FixedJoint>& each : joints)
    if (each) each->SetEnabled(false);
}

}  // namespace quill

#include "game/play/structures/connected_destructibles.h"

#include "engine/physics/joint.h"
#include "game/play/level/level_progression.h"
#include "game/play/shots/projectile.h"

namespace quill {

COMPONENT(ConnectedDestructibles);

void ConnectedDestructibles::OnStart() {
  for (FixedJoint* each : Object().GetAllInChildren<FixedJoint>(true)) joints.push_back(each);
  if (LevelProgression* level = LevelProgression::Instance())
    level->stagePassed.Add(this, &ConnectedDestructibles::RemoveJoints);
}

void ConnectedDestructibles::ListenProjectile(Projectile& shot) {
  shot.projectileDisabled.Add(this, &ConnectedDestructibles::RemoveJoints);
}

void ConnectedDestructibles::RemoveJoints() {
  if (!Object().ActiveInHierarchy()) return;
  for (const Ref<FixedJoint>& each : joints)
    if (each) each->SetEnabled(false);
}

}  // namespace quill

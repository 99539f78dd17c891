#include "game/play/structures/connected_destructibles.h"

#include "engine/physics/joint.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"

namespace quill {

COMPONENT(ConnectedDestructibles);

void ConnectedDestructibles::OnStart() {
  LevelEvents::stagePassed.Add(this, &ConnectedDestructibles::RemoveJoints);
}

// `stagePassed` is also raised right before this group's own stage begins. In that case, the joints stay.
void ConnectedDestructibles::RemoveJoints() {
  const LevelProgression* level = LevelProgression::Instance();
  const Stage* next = level && !level->gameEnded ? level->GetCurrentStage() : nullptr;
  const bool isBeginning = next && next->stageParent && Object().IsSelfOrDescendantOf(*next->stageParent);
  if (isBeginning || !Object().ActiveInHierarchy()) return;
  for (FixedJoint* each : Object().GetAllInChildren<FixedJoint>(true)) each->SetEnabled(false);
}

}  // namespace quill

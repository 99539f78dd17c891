#include "game/play/course/bone.h"

#include "engine/physics/body.h"
#include "engine/physics/queries.h"

namespace quill {

COMPONENT(Bone);

void Bone::OnBlast(Vec2 center, double radius) {
  if (Distance(Object().Position(), center) < radius + Get<Collider>()->Bounds().Size().Length())
    Start(FallIfLoose());
}

// Waits a frame, because a blast removes ground only after it has notified its listeners.
Routine Bone::FallIfLoose() {
  co_await NextFrame();
  Collider* holds[1];
  if (!Physics::Overlapping(*Get<Collider>(), holds, {.triggers = false}).empty()) co_return;
  Unregister();
  Get<Collider>()->SetTrigger(false);
  Get<Body>()->SetKind(BodyType::Dynamic);
}

}  // namespace quill

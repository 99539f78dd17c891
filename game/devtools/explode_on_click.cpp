#include "game/devtools/explode_on_click.h"

#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "game/play/hits/blast_controller.h"
#include "game/play/structures/explodable.h"

namespace quill {

COMPONENT(ExplodeOnClick);

void ExplodeOnClick::OnFrame() {
  constexpr double reach = 7, force = 600, seconds = 0.14;
  const Camera* camera = Camera::Main();
  if (!Input::PointerDownInScene() || !camera ||
      !Get<Collider>()->Contains(camera->ToWorld(Input::PointerPosition())))
    return;
  Get<Explodable>()->Explode(false, ScorchType::Fire, false, false);
  BlastController::Spawn(Object().Position(), reach, force, seconds, 0);
}

}  // namespace quill

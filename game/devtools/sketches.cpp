#include "game/devtools/sketches.h"

#include <limits>

#include "engine/object/world.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/ui/canvas.h"
#include "game/base/sketched.h"
#include "game/play/hits/shown_radii.h"

namespace quill {

COMPONENT(Sketches);

void Sketches::Show(bool shown) {
  if (shown == AreShown()) return;
  if (!shown) return Instance()->Object().DestroyNow();
  SceneObject& layer = SceneObject::Create("Sketches");
  layer.Add<Sketches>().order = std::numeric_limits<int>::max();
  layer.Add<ShownRadii>();
  World::KeepAcrossScenes(layer);
}

Rect Sketches::Bounds() const { return {{0, 0}, Screen::Size()}; }

void Sketches::Draw(DrawList& list) const {
  const Camera* camera = Camera::Main();
  const Vec2 half = Screen::Size() / 2;
  const Affine viewOnScreen{{half.x, 0}, {0, half.y}, half};
  const Affine worldOnScreen = camera ? viewOnScreen * camera->ToView(camera->Aspect()) : Affine{};
  for (const Sketched* each : World::FindAll<Sketched>()) {
    const auto* canvas = dynamic_cast<const Component*>(each)->GetInParents<Canvas>();
    Pencil pencil(list, canvas && canvas->OnScreen() ? Affine{} : worldOnScreen);
    each->Sketch(pencil);
  }
}

}  // namespace quill

#include "game/devtools/debug_overlay.h"

#include <limits>

#include "engine/object/world.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/ui/canvas.h"
#include "game/base/debug_drawable.h"
#include "game/play/hits/shown_radii.h"

namespace quill {

COMPONENT(DebugOverlay);

void DebugOverlay::Show(bool shown) {
  if (shown == IsShown()) return;
  if (!shown) return Instance()->Object().DestroyNow();
  SceneObject& layer = SceneObject::Create("Sketches");
  layer.Add<DebugOverlay>().order = std::numeric_limits<int>::max();
  layer.Add<ShownRadii>();
  World::KeepAcrossScenes(layer);
}

Rect DebugOverlay::Bounds() const { return {{0, 0}, Screen::Size()}; }

void DebugOverlay::Draw(DrawList& list) const {
  const Camera* camera = Camera::Main();
  const Vec2 half = Screen::Size() / 2;
  const Affine viewOnScreen{{half.x, 0}, {0, half.y}, half};
  const Affine worldOnScreen = camera ? viewOnScreen * camera->ToView(camera->Aspect()) : Affine{};
  for (const DebugDrawable* each : World::FindAll<DebugDrawable>()) {
    const auto* canvas = dynamic_cast<const Component*>(each)->GetInParents<Canvas>();
    Pencil pencil(list, canvas && canvas->IsInScreenSpace() ? Affine{} : worldOnScreen);
    each->DrawDebug(pencil);
  }
}

}  // namespace quill

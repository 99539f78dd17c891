#include "engine/spare/visibility_controller.h"

#include "engine/data/polygon.h"
#include "engine/object/world.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace quill {

COMPONENT(VisibilityController);

int CountCornersVisibleFrom(const UiFrame& frame, const Camera* camera) {
  constexpr Vec2 margin{5, 5};
  const Canvas* canvas = frame.GetInParents<Canvas>();
  const bool isOnScreen = canvas && canvas->IsInScreenSpace();
  if (!isOnScreen && !camera) return 0;
  const Rect screen{{}, Screen::Size() + margin};
  auto corners = frame.WorldCorners();
  if (!isOnScreen)
    for (Vec2& each : corners) each = camera->ToScreen(each);
  const auto inSight = std::ranges::count_if(corners, [&](Vec2 each) { return screen.Contains(each); });
  return inSight > 0 ? static_cast<int>(inSight) : BoxOf(corners).Overlaps(screen);
}

void VisibilityController::OnStart() {
  graphic = Get<Image>();
  if (!graphic) graphic = Get<Label>();
  if (const SceneObject* view = World::FindObject("PlayerViewCamera")) secondaryCamera = view->Get<Camera>();
}

void VisibilityController::OnFrame() {
  if (!graphic) return;
  const UiFrame& frame = graphic->Frame();
  const bool isVisible = CountCornersVisibleFrom(frame, Camera::Main()) > 0 ||
                         CountCornersVisibleFrom(frame, secondaryCamera.Get()) > 0;
  if (isVisible != std::exchange(isInside, isVisible)) graphic->SetEnabled(isVisible);
}

}  // namespace quill

#include "engine/ui/solid_panel.h"

#include "engine/object/fields.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"

namespace quill {

COMPONENT(SolidPanel);

void SolidPanel::Describe(Type<SolidPanel>& type) {
  type.InheritFrom<SolidArea>();
  type.AddFields<&SolidPanel::border>();
}

bool SolidPanel::IsOpaque() const {
  const Image* image = Object().Get<Image>();
  if (!image || !image->IsActiveAndEnabled() || image->color.a < 1) return false;
  if (Object().World().xAxis.y != 0) return false;  // rotated, as while it swings
  // A panel counts as opaque before it has faded in completely, because drawing both the panel and the scene
  // behind it is expensive.
  constexpr float nearlySolid = 0.8f;
  bool isOnCanvas = false;
  for (const SceneObject* each = &Object(); each; each = each->Parent()) {
    if (const CanvasGroup* group = each->Get<CanvasGroup>();
        group && group->Enabled() && group->alpha < nearlySolid)
      return false;
    if (const Canvas* canvas = each->Get<Canvas>()) {
      if (!canvas->IsActiveAndEnabled() || !canvas->IsInScreenSpace()) return false;
      isOnCanvas = true;
    }
  }
  return isOnCanvas;
}

Rect SolidPanel::WorldArea() const {
  const Rect frame = Object().Get<UiFrame>()->LocalRect();
  const Vec2 inset{border, border};
  return BoxOf({frame.min + inset, frame.max - inset}, Object().World());
}

}  // namespace quill

#include "engine/render/fit_view.h"

#include "engine/object/fields.h"
#include "engine/render/camera.h"

namespace quill {

COMPONENT(FitView);

void FitView::Describe(Type<FitView>& type) { type.AddFields<&FitView::least>(); }

void FitView::OnLateFrame() {
  Camera& camera = *Get<Camera>();
  camera.size = std::max(least.y, least.x / camera.Aspect()) / 2;
}

}  // namespace quill

#include "engine/ui/safe_area.h"

#include "engine/object/fields.h"
#include "engine/render/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/frame.h"

namespace quill {

COMPONENT(SafeArea);

void SafeArea::Describe(Type<SafeArea>& type) { type.AddFields<&SafeArea::margin>(); }

void SafeArea::OnLateFrame() {
  constexpr double widest = 150;
  const Vec2 pixels = Screen::Size();
  const Rect safe = Screen::SafeArea();
  const double unit = pixels.y / Canvas::UnitsFor(pixels).y;
  const double hole = std::min(widest, std::max(safe.min.x, pixels.x - safe.max.x) / unit);
  UiFrame* frame = Get<UiFrame>();
  const Vec2 side{margin + hole, margin};
  if (frame->LowerLeftOffset() != side || frame->UpperRightOffset() != -side) frame->SetOffsets(side, -side);
}

}  // namespace quill

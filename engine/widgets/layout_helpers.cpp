#include "engine/widgets/layout_helpers.h"

#include <algorithm>

#include "engine/object/world.h"
#include "engine/render/screen.h"

namespace quill {

COMPONENT(FlexibleGridLayout);
COMPONENT(VisibilityController);
COMPONENT(RectTransformAdjust);
COMPONENT(ActivateIfAnyActive);

void FlexibleGridLayout::Describe(Type<FlexibleGridLayout>& type) {
  type.Inherit<GridLayout>();
  type.Field("deactivateOnceSet", &FlexibleGridLayout::deactivateOnceSet);
  type.Field("childAspectRation", &FlexibleGridLayout::childAspectRation);
  type.Field("fixedRows", &FlexibleGridLayout::fixedRows);
  type.Field("fixedColumns", &FlexibleGridLayout::fixedColumns);
}

void FlexibleGridLayout::Arrange() {
  UpdateCellSize();
  GridLayout::Arrange();
  if (!deactivateOnceSet) return;
  if (ContentFitter* fitter = Get<ContentFitter>()) fitter->SetEnabled(false);
  SetEnabled(false);
}

void FlexibleGridLayout::UpdateCellSize() {
  if (childAspectRation == 0) return;
  const Vec2 room = Frame().Size() - Vec2{PaddingX(), PaddingY()};
  const auto share = [](double length, double gap, int count) {
    return (length - gap * (count - 1)) / count;
  };
  switch (constraint) {
    case GridConstraint::FixedColumns:
      cellSize.x = share(room.x, spacing.x, std::max(1, constraintCount));
      cellSize.y = cellSize.x / childAspectRation;
      break;
    case GridConstraint::FixedRows:
      cellSize.y = share(room.y, spacing.y, std::max(1, constraintCount));
      cellSize.x = cellSize.y * childAspectRation;
      break;
    case GridConstraint::Flexible:
      cellSize = {share(room.x, spacing.x, std::max(1, fixedColumns)),
                  share(room.y, spacing.y, std::max(1, fixedRows))};
  }
}

// --- Insets

void RectTransformExtensions::SetLeft(UiFrame& rect, double left) {
  rect.SetOffsets({left, rect.LowerOffset().y}, rect.UpperOffset());
}
void RectTransformExtensions::SetRight(UiFrame& rect, double right) {
  rect.SetOffsets(rect.LowerOffset(), {-right, rect.UpperOffset().y});
}
void RectTransformExtensions::SetTop(UiFrame& rect, double top) {
  rect.SetOffsets(rect.LowerOffset(), {rect.UpperOffset().x, -top});
}
void RectTransformExtensions::SetBottom(UiFrame& rect, double bottom) {
  rect.SetOffsets({rect.LowerOffset().x, bottom}, rect.UpperOffset());
}

// --- In sight or not

int RendererExtensions::CountCornersVisibleFrom(const UiFrame& rect, const Camera& camera) {
  constexpr double margin = 5;
  const Vec2 size = Screen::Size() + Vec2{margin, margin};
  Rect area{{1e9, 1e9}, {-1e9, -1e9}};
  int count = 0;
  for (const Vec2 corner : rect.WorldCorners()) {
    const Vec2 at = camera.ToScreen(corner);
    count += at.x >= 0 && at.x < size.x && at.y >= 0 && at.y < size.y;
    area.min = {std::min(area.min.x, at.x), std::min(area.min.y, at.y)};
    area.max = {std::max(area.max.x, at.x), std::max(area.max.y, at.y)};
  }
  return count > 0 ? count : area.Overlaps({{}, size});
}

void VisibilityController::OnStart() {
  graphic = Get<Image>();
  if (!graphic) graphic = Get<Label>();
  rect = Get<UiFrame>();
  if (const SceneObject* view = World::FindObject("PlayerViewCamera")) secondaryCamera = view->Get<Camera>();
}

void VisibilityController::OnFrame() {
  const Camera* main = Camera::Main();
  const auto sees = [&](const Camera* camera) {
    return camera && RendererExtensions::CountCornersVisibleFrom(*rect, *camera) > 0;
  };
  const bool isVisible = sees(main) || sees(secondaryCamera.Get());
  if (isVisible == isInside) return;
  isInside = isVisible;
  if (graphic) graphic->SetEnabled(isInside);
}

// --- Sizes and switches

void RectTransformAdjust::Describe(Type<RectTransformAdjust>& type) {
  type.Field("scaleCorr", &RectTransformAdjust::scaleCorr);
}

void RectTransformAdjust::OnStart() {
  Object().SetLocalScale(Object().LocalScale() * (scaleCorr / Screen::Aspect()));
}

void ActivateIfAnyActive::Describe(Type<ActivateIfAnyActive>& type) {
  type.Field("_anyOf", &ActivateIfAnyActive::_anyOf);
}

void ActivateIfAnyActive::OnFrame() {
  Object().SetActive(std::any_of(_anyOf.begin(), _anyOf.end(), [](const Ref<SceneObject>& each) {
    return each && each->ActiveInHierarchy();
  }));
}

}  // namespace quill

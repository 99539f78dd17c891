#include "engine/widgets/flexible_grid_layout.h"

#include <algorithm>

namespace quill {

COMPONENT(FlexibleGridLayout);

void FlexibleGridLayout::Describe(Type<FlexibleGridLayout>& type) {
  type.InheritFrom<GridLayout>();
  type.AddFields<&FlexibleGridLayout::deactivateOnceSet, &FlexibleGridLayout::childAspectRation,
                 &FlexibleGridLayout::fixedRows, &FlexibleGridLayout::fixedColumns>();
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
  const Vec2 inner = Frame().Size() - Vec2{PaddingX(), PaddingY()};
  const auto share = [](double length, double gap, int count) {
    return (length - gap * (count - 1)) / count;
  };
  switch (constraint) {
    case GridConstraint::FixedColumns:
      cellSize.x = share(inner.x, spacing.x, std::max(1, constraintCount));
      cellSize.y = cellSize.x / childAspectRation;
      break;
    case GridConstraint::FixedRows:
      cellSize.y = share(inner.y, spacing.y, std::max(1, constraintCount));
      cellSize.x = cellSize.y * childAspectRation;
      break;
    case GridConstraint::Flexible:
      cellSize = {share(inner.x, spacing.x, std::max(1, fixedColumns)),
                  share(inner.y, spacing.y, std::max(1, fixedRows))};
  }
}

}  // namespace quill

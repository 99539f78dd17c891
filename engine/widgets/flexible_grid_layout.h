// A grid that computes the size of its cells from its own size.
#pragma once

#include "engine/ui/layout.h"

namespace quill {

class FlexibleGridLayout final : public GridLayout {
 public:
  static void Describe(Type<FlexibleGridLayout>& type);

  bool deactivateOnceSet = false;  // disables itself after the first layout
  double childAspectRation = 1;    // width / height of a cell; 0 keeps the cell size
  int fixedRows = 1;
  int fixedColumns = 1;

  void Arrange() override;

 private:
  void UpdateCellSize();
};

}  // namespace quill

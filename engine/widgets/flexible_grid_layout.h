// A grid whose cells follow its size.
#pragma once

#include "engine/ui/layout.h"

namespace quill {

class FlexibleGridLayout final : public GridLayout {
 public:
  static void Describe(Type<FlexibleGridLayout>& type);

  bool deactivateOnceSet = false;  // stays as it was first laid out
  double childAspectRation = 1;    // a cell's width by its height; 0: cells keep their size
  int fixedRows = 1;
  int fixedColumns = 1;

  void Arrange() override;

 private:
  void UpdateCellSize();
};

}  // namespace quill

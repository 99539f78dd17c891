// A panel that can't be seen through: while it is there in full, nothing that lies below it is drawn.
#pragma once

#include "engine/render/solid_area.h"

namespace quill {

class SolidPanel final : public SolidArea {
 public:
  static void Describe(Type<SolidPanel>& type);

  double border = 0;  // in units: within it the panel has round corners

  bool IsSolid() const override;
  bool OnScreen() const override { return true; }
  Rect InWorld() const override;  // in pixels
};

}  // namespace quill

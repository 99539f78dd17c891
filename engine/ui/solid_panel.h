// An opaque panel. While it is fully shown, nothing below it is drawn.
#pragma once

#include "engine/render/solid_area.h"

namespace quill {

class SolidPanel final : public SolidArea {
 public:
  static void Describe(Type<SolidPanel>& type);

  double border = 0;  // width of the edge, in units, that isn't counted as opaque because of round corners

  bool IsOpaque() const override;
  bool IsInScreenSpace() const override { return true; }
  Rect WorldArea() const override;  // in pixels
};

}  // namespace quill

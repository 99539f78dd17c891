// Marks the opaque part of the object's sprite as a solid area, so that nothing is drawn behind it. The
// sprite must be as wide as the view, such as a row of hills.
#pragma once

#include "engine/render/solid_area.h"

namespace quill {

class SolidPicture final : public SolidArea {
 public:
  static void Describe(Type<SolidPicture>& type) { type.InheritFrom<SolidArea>(); }

  void OnStart() override;
  bool IsOpaque() const override;
  Rect WorldArea() const override;
};

}  // namespace quill

// Marks the sprite next to it, which must be as wide as the view, such as a row of hills. Nothing is drawn
// behind its opaque part.
#pragma once

#include "engine/render/solid_area.h"

namespace quill {

class SolidPicture final : public SolidArea {
 public:
  static void Describe(Type<SolidPicture>& type) { type.Inherit<SolidArea>(); }

  void OnStart() override;
  bool IsOpaque() const override;
  Rect WorldArea() const override;
};

}  // namespace quill

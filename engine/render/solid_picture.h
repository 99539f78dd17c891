// Beside a picture as wide as the view, such as a row of hills: where it can't be seen through, nothing that
// lies behind it is drawn.
#pragma once

#include "engine/render/solid_area.h"

namespace quill {

class SolidPicture final : public SolidArea {
 public:
  static void Describe(Type<SolidPicture>& type) { type.Inherit<SolidArea>(); }

  void OnStart() override;
  bool IsSolid() const override;
  Rect InWorld() const override;
};

}  // namespace quill

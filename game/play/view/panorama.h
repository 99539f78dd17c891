// A strip of scenery that repeats: it is drawn once more on either side, so no view gets to its end.
#pragma once

#include "engine/render/sprite_renderer.h"

namespace quill {

class Panorama final : public SpriteRenderer {
 public:
  static void Describe(Type<Panorama>& type);

  double length = 96;  // after which the picture repeats

  void OnCreate() override;
  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
};

}  // namespace quill

// A strip of scenery that repeats horizontally. It is drawn three times side by side, so that the view never
// reaches its end.
#pragma once

#include "engine/render/sprite_renderer.h"

namespace quill {

class Panorama final : public SpriteRenderer {
 public:
  static void Describe(Type<Panorama>& type);

  double length = 96;  // units after which the sprite repeats

  void OnCreate() override;
  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
};

}  // namespace quill

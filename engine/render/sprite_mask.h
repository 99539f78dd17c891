// Where its sprite is opaque, renderers with a mask interaction show or hide.
#pragma once

#include "engine/render/renderer.h"
#include "engine/render/sprite.h"

namespace quill {

class SpriteMask final : public Renderer {
 public:
  static void Describe(Type<SpriteMask>& type);

  const Sprite* sprite = nullptr;
  float alphaCutoff = 0.5f;
  // It touches only orders above `backOrder` up to `frontOrder`.
  bool customRange = false;
  int frontOrder = 0;
  int backOrder = 0;

  bool Covers(int rendererOrder) const {
    return !customRange || (rendererOrder > backOrder && rendererOrder <= frontOrder);
  }

  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
};

}  // namespace quill

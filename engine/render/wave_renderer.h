// Repeats a sprite along the surface of a body of water; its upper edge follows the waves.
#pragma once

#include "engine/data/color.h"
#include "engine/render/renderer.h"
#include "engine/render/sprite.h"
#include "engine/tween/fadeable.h"

namespace quill {

class WaterSurface;

class WaveRenderer final : public Renderer, public Tintable {
 public:
  static void Describe(Type<WaveRenderer>& type);

  const Sprite* sprite = nullptr;
  Color color;
  double width = 120;                  // in total, centered on the object
  double drift = 0;                    // units per second
  double share = 1;                    // factor on the waves' height
  double depth = 0;                    // how far the sprite's lowest color continues below it
  const WaterSurface* skin = nullptr;  // the surface to follow; null means still water

  Color GetColor() const override { return color; }
  void SetColor(const Color& value) override { color = value; }

  Rect Bounds() const override;
  void Draw(DrawList& list) const override;
};

}  // namespace quill
